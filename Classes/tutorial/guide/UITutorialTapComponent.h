#pragma once

#include "foundation/UIComponentBase.h"

class UIAnimPanel;

/// The tapping finger that shows where to tap on the field.
class UITutorialTapComponent : public UIComponentBase {
public:
    static void tapForAMoment();  ///< on the field of the running scene

    void onAdd() override;

    void start();
    void stop();
    void setVisible(bool visible);  ///< it is never shown before start() or after stop()

protected:
    void createUI() override;

private:
    engine::Weak<UIAnimPanel> hint_;
    bool started_ = false;
};
