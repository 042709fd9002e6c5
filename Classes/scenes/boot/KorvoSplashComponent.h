#pragma once

#include "scenes/StepComponent.h"
#include "ui/Screen.h"

/// The contents of the title screen: the picture, the login button with its agreement, the age notice and the version.
class KorvoSplashComponent : public StepComponent, private ui::Parts {
public:
    void onAdd() override;

private:
    void createUI();
    void setAgreed(bool agreed);

    engine::Subscription terms_;
};
