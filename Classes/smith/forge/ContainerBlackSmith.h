#pragma once

#include "smith/craft/CraftData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/UIAnimPanel.h"

class PLoadingBar;

/// The smith at his anvil, with the name of his level and his experience above.
class ContainerBlackSmith : public UIAnimPanel {
public:
    static ContainerBlackSmith* create() { return engine::make<ContainerBlackSmith>(); }
    bool init() override;

    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    void setData(const DB::Struct::Craft::UserData& record);  ///< also puts him at rest

    /// Strikes once for each tier of the last craft's best piece at that level, then sends the owner UpType::Refresh.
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
