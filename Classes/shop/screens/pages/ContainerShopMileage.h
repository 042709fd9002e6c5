#pragma once

#include "items/data/UserResDelegate.h"
#include "ui/Screen.h"

class PLoadingBar;

/// The player's mileage on the way to the next chest. A tap opens the chest's popup.
class ContainerShopMileage : public engine::Node, public UserResDelegate {
public:
    static ContainerShopMileage* create() { return engine::make<ContainerShopMileage>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void update(int itemId, int, int value, int, bool) override;
    void update(int, int, FloatsInteger, FloatsInteger, bool) override {}
    void updateItem(int, int) override {}
    using Node::update;

private:
    void setMileageBar(int count);

    PLoadingBar* bar_ = nullptr;
    CustomButton* count_ = nullptr;
    engine::Node* tip_ = nullptr;
};
