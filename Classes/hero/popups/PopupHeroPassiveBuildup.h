#pragma once

#include "hero/model/SkillData.h"
#include "ui/popups/ReportingPopup.h"

class PLoadingBar;

/// One skill of a hero at its current and its next level, and the button that buys it. Its map holds the skill setting's "Id".
/// After each level it reports UpType::BuildUp with "SkillId" and "ReqGrade".
class PopupHeroPassiveBuildup : public ReportingPopup {
public:
    PopupHeroPassiveBuildup();

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    using Skill = DB::Struct::Skill::SetData;

    void reloadUI();
    void setButton(const Skill& skill);
    void buildup();

    int skillId_ = 0;
    engine::Node* content_ = nullptr;
    engine::Sprite* icon_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Text* current_ = nullptr;
    engine::Text* next_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    CustomButton* button_ = nullptr;
    CustomButton* cost_ = nullptr;
};
