#pragma once

#include "hero/model/SkillData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/CustomUI.h"

class PLoadingBar;

/// One skill of a hero. Once the hero's grade has opened it, it shows its level and a tap leads to its build-up;
/// before, it shows the grade that it takes, and a tap explains it. After the top grade a dot says that the next level can be paid for.
class HeroPassiveSlot : public CustomUI {
public:
    using Skill = DB::Struct::Skill::SetData;

    static HeroPassiveSlot* create() { return engine::make<HeroPassiveSlot>(); }
    bool init() override;

    void setHeroPassiveSlotScale(float scale) { scale_ = scale; }  ///< for the next data
    float getHeroPassiveSlotScale() const { return scale_; }
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< hears of build-ups
    void setData(Skill* skill);                                            ///< null keeps the one that it has
    void reloadUI();
    void setSimpleUI(bool simple);                         ///< only frame, icon and chance, until the next reload
    void setExplainsOnly(bool on) { explainsOnly_ = on; }  ///< a tap never leads to the build-up

private:
    void setSlot(bool isOpen);
    void setSlotSelected(bool selected);
    void tapped();

    Skill* skill_ = nullptr;
    engine::Weak<UpdateUIDelegate> owner_;
    float scale_ = 1;
    bool explainsOnly_ = false;
    engine::Sprite* picture_ = nullptr;
    engine::Text* grade_ = nullptr;
    engine::Text* chance_ = nullptr;
    PLoadingBar* bar_ = nullptr;
};
