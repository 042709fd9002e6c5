#pragma once

#include "hero/model/SkillData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/CustomUI.h"

class PLoadingBar;

/// One skill of a hero. Once the hero's grade has unlocked it, it shows its level and a tap opens its build-up;
/// before that, it shows the required grade and a tap explains it. At the top grade, a red dot means that the next level is affordable.
class HeroPassiveSlot : public CustomUI {
public:
    using Skill = DB::Struct::Skill::SetData;

    static HeroPassiveSlot* create() { return engine::make<HeroPassiveSlot>(); }
    bool init() override;

    void setHeroPassiveSlotScale(float scale) { scale_ = scale; }  ///< takes effect with the next setData()
    float getHeroPassiveSlotScale() const { return scale_; }
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< gets the reports of build-ups
    void setData(Skill* skill);                                            ///< null keeps the current one
    void reloadUI();
    void setSimpleUI(bool simple);                         ///< only frame, icon and chance, until the next reload
    void setExplainsOnly(bool on) { explainsOnly_ = on; }  ///< a tap never opens the build-up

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
