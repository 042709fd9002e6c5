#pragma once

#include "foundation/UIComponentBase.h"
#include "menu/UINoticeDelegate.h"

struct TimeRewardData;
namespace engine {
class Widget;
}

/// The stage's button for the time reward, visible while a reward is waiting.
class UITimeRewardComponent : public UIComponentBase, public UINoticeDelegate {
public:
    static UITimeRewardComponent* create() { return engine::make<UITimeRewardComponent>(); }

    void setVisible(bool visible);

    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    void onState(UINoticeState state) override;

    engine::Widget* button_ = nullptr;  // created when it is first shown
    TimeRewardData* window_ = nullptr;
};
