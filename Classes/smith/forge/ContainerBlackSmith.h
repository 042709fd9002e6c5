#pragma once

#include "smith/craft/CraftData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/UIAnimPanel.h"

class PLoadingBar;

/// The smith at his anvil, below the name of his level and his experience.
class ContainerBlackSmith : public UIAnimPanel {
public:
    static ContainerBlackSmith* create() { return engine::make<ContainerBlackSmith>(); }
    bool init() override;

    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    void setData(const DB::Struct::Craft::UserData& record);  ///< and he rests

    /// He works as long as the last craft's best piece deserves at that level; then the owner hears UpType::Refresh.
    void makeBlackSmithAnim(const DB::Struct::Craft::LevelData& level);

private:
    void createAnim();
    void setExpBar();
    void play(std::string_view animation, bool isWorking);
    void reportEnd();

    engine::Weak<UpdateUIDelegate> owner_;
    const DB::Struct::Craft::UserData* record_ = nullptr;
    engine::Text* title_ = nullptr;
    PLoadingBar* expBar_ = nullptr;
    std::vector<engine::Node*> barMarks_;
};
