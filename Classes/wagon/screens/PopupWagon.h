#pragma once

#include "ui/popups/PopupInterface.h"
#include "wagon/WagonController.h"

class AdPButton;
class PLoadingBar;
class UIAnimPanel;
class WagonGoldCollectedBar;

/// The wagon: collects its gold, builds it up, grades it up, and gives wood for an ad.
/// With at least a minute's gold it opens with only the big collect button, and shows the rest once the gold is collected.
class PopupWagon : public PopupInterface, public WagonDelegate {
public:
    PopupWagon() : PopupInterface({.dimming = 0.75f}) {}

    void wagonUpdate(FloatsInteger gold) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload&) override;
    void setAction() override;

private:
    void createButtons();
    CustomButton* addCollectButton(engine::Node* view, int look, const std::string& caption, const ui::Place& place);

    void reloadUI();
    void setWagonUI();
    void setButtonUI();
    void setADButtonUI();

    void collectWagon();
    void buildupWagon();
    void gradeupWagon();
    void adviewWagon();
    template <class F>
    WagonController::Done whileBusy(F answered);
    void setBusy(bool busy);

    const WagonController::Wagon* wagon_ = nullptr;
    bool isCollectView_ = false;
    bool busy_ = false;

    engine::Node* collectView_ = nullptr;
    engine::Node* fullView_ = nullptr;
    UIAnimPanel* picture_ = nullptr;
    engine::Text* grade_ = nullptr;
    engine::Text* buildUp_ = nullptr;
    engine::Text* figures_ = nullptr;
    PLoadingBar* buildUpBar_ = nullptr;
    WagonGoldCollectedBar* goldBar_ = nullptr;
    engine::Node* goldIcon_ = nullptr;
    CustomButton* bigCollect_ = nullptr;
    CustomButton* smallCollect_ = nullptr;
    AdPButton* ad_ = nullptr;
    engine::Text* adGain_ = nullptr;
    CustomButton* build_ = nullptr;
    engine::Text* buildGain_ = nullptr;
};
