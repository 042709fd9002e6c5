#pragma once

#include "engine/ui/Layout.h"
#include "hero/model/HeroData.h"
#include "stats/Stat.h"

#include <map>

class CardSlot;
class CharElementType;
class ContainerHeroStat;
class CustomUI;
class SlotGradeStat;
class StatSlot;
namespace engine {
class Sprite;
class Text;
}  // namespace engine

/// Base of the two panels about a hero: its battle power and, once equipment is unlocked, the button for its skins.
/// Set a panel's size first, then add it to the scene, then set its hero. No screen uses them yet.
class ContainerHero : public engine::Layout {
public:
    using Record = DB::Struct::Hero::UserData;

    void setData(const Record* hero);  ///< null changes nothing
    void reloadUI();
    void updateCombat(const FloatsInteger& power);
    void setSkinCallback(engine::Callback<void()> tapped) { skinTapped_ = std::move(tapped); }

    void onEnter() override;

protected:
    virtual void createUI(engine::Node* area) = 0;
    virtual void showHero(const Record& hero) = 0;

    engine::Node* createPowerBox(engine::Node* area);
    CustomUI* createSkinButton(engine::Node* area, std::string_view picture);  ///< null while skins are locked
    virtual void skinButtonTapped() { skinTapped_(); }
    static void flash(engine::Text* label, std::string_view value);

    CustomUI* skinButton_ = nullptr;

private:
    int heroId_ = 0;
    engine::Text* power_ = nullptr;
    engine::Callback<void()> skinTapped_;
};

/// The hero's card beside the list of all its stats.
class ContainerHeroBasic : public ContainerHero {
public:
    static ContainerHeroBasic* create() { return engine::make<ContainerHeroBasic>(); }

    void updateGrade(int) { reloadUI(); }
    void updateStat(STAT::Group group, int statType, FloatsInteger value, bool add);

private:
    void createUI(engine::Node* area) override;
    void showHero(const Record& hero) override;

    CardSlot* card_ = nullptr;
    SlotGradeStat* grade_ = nullptr;
    ContainerHeroStat* stats_ = nullptr;
};

/// The hero's illustration under its name, with level, attack and health.
class ContainerHeroDetails : public ContainerHero {
public:
    static ContainerHeroDetails* create() { return engine::make<ContainerHeroDetails>(); }

    void updateGrade(int grade);
    void updateLevel(int level);
    void updateStat(STAT::Group group, int statType, FloatsInteger value, bool add);
    void setSelectedSkinIcon(bool selected);

private:
    void createUI(engine::Node* area) override;
    void showHero(const Record& hero) override;
    void skinButtonTapped() override;

    CharElementType* badge_ = nullptr;
    engine::Node* stars_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Text* level_ = nullptr;
    engine::Sprite* illustration_ = nullptr;
    std::map<int, StatSlot*> stats_;  ///< by stat type
};
