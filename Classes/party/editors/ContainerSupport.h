#pragma once

#include "engine/ui/ImageView.h"
#include "party/editors/FormationEditor.h"
#include "ui/Screen.h"

class HeroPortraitSlot;
namespace party {
class PowerLabel;
}

/// The card of a supporter slot: locked, empty, or with the hero and the bonus for the party. A wide card is a row in a list.
class SlotSupport : public engine::ImageView {
public:
    bool init(int slot, engine::Size size);

    void setData(int heroId);
    void setSelectedHero(int slot);
    bool isLocked() const;

private:
    bool isWide() const { return size_.width >= size_.height; }
    std::string lockReason() const;

    int slot_ = 0;
    engine::Size size_;
    HeroPortraitSlot* portrait_ = nullptr;
    party::PowerLabel* power_ = nullptr;
    engine::Text* heading_ = nullptr;
    engine::Text* details_ = nullptr;
};

/// The editor of a mode's four supporters: a row of tall cards, or a column of wide ones.
class ContainerSupport : public FormationEditor {
public:
    static ContainerSupport* create(engine::Size size, int columns) { return engine::make<ContainerSupport>(size, columns); }
    ContainerSupport() : FormationEditor(FormationType::Support) {}
    bool init(engine::Size size, int columns);

    void changeFormation(int heroId, Done done) override;
    std::optional<int> resolvePick(int heroId) const override;

private:
    void reloadSlots() override;
    void showSelection(int slot) override;
    void touchCard(int slot);

    std::map<int, SlotSupport*> cards_;
};
