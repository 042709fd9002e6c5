#pragma once

#include "foundation/UIComponentBase.h"

#include <map>

class PopupInterface;

/// The notices on the stage: one for a content that has just opened, and one for each zone whose reward has yet to be claimed.
class UIContentNoticeComponent : public UIComponentBase {
public:
    static UIContentNoticeComponent* create() { return engine::make<UIContentNoticeComponent>(); }

    void showContentNotice();  ///< for the first new content, unless another notice is already shown
    void showRewardNotice();

    void onAdd() override;

protected:
    void createUI() override;

private:
    void openContent(int contentId);
    void claimReward(int zone);
    void removeRewardNotice(int zone);
    void setRewardNoticeUI();
    void stayBusyWhile(PopupInterface* popup);

    engine::Weak<engine::Node> layer_;
    engine::Weak<engine::Node> contentNotice_;
    std::map<int, engine::Node*> rewardNotices_;  ///< by zone
    bool busy_ = false;                           ///< from a tap until its popup has closed
};
