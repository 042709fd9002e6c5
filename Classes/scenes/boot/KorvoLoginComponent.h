#pragma once

#include "account/login/UserLogin.h"
#include "engine/scene/Events.h"
#include "scenes/StepComponent.h"

/// Waits until the phone has an account, and logs in to the game server with it.
class KorvoLoginComponent : public StepComponent, public UserLoginComplete {
public:
    void login(bool ok) override;

    void onAdd() override;
    void onRemove() override;

private:
    engine::Hold<UserLogin> userLogin_;
    engine::Subscription startListener_;
};
