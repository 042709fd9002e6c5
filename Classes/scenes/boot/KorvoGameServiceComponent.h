#pragma once

#include "engine/core/Callback.h"
#include "scenes/StepComponent.h"

#include <string_view>

/// The gate: asks for the game server's address and state, and for the versions it accepts. Players who may not pass are sent to the
/// maintenance scene.
class KorvoGameServiceComponent : public StepComponent {
public:
    static void offerUpdate(engine::Node* scene, engine::Callback<void()> declined);  ///< calls back at once if the server recommends none
    static bool isOlder(std::string_view version, std::string_view other);  ///< compares number by number: "1.9" is older than "1.10"

    void onAdd() override;

private:
    void askForService();
    void checkVersion();
};
