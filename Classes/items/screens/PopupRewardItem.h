#pragma once

#include "items/data/RewardList.h"
#include "ui/popups/PopupInterface.h"

class ContainerRewardItem;

/// Shows what the player has just received, and grants it. PopupCreator::createRewardPopup() opens one, or adds to the one that is open.
class PopupRewardItem : public PopupInterface {
public:
    static constexpr const char* kClosedEvent = "ClosePopupRewardItem";

    static PopupRewardItem* create() { return engine::make<PopupRewardItem>(); }
    bool init() override;

    void setParam(const engine::ValueList& rewards);
    void setJsonData(const engine::json::Value& rewards);
    void grantRewards();  ///< shows and grants what has been added since; entering the scene does it too

    void showFunctionBuff(int functionType);
    void showCollectBuff(int collectType);
    void showCollectStatBuffs();

    void onExitEvent(Done left) { waiting_.push_back(std::move(left)); }  ///< all whose rewards it shows may wait for it
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload&) override { grantRewards(); }
    void setAction() override;

private:
    ContainerRewardItem* rewards_ = nullptr;
    bool hasShownAny_ = false;
    std::vector<Done> waiting_;
};
