#pragma once

#include "engine/core/Callback.h"
#include "scenes/StepComponent.h"

#include <string_view>

/// The gate: asks where the game server is, how it is, and which versions it serves. Who may not pass is sent to the maintenance scene.
class KorvoGameServiceComponent : public StepComponent {
public:
    static void offerUpdate(engine::Node* scene, engine::Callback<void()> declined);  ///< at once when the server recommends none
    static bool isOlder(std::string_view version, std::string_view other);            ///< number by number: "1.9" is older than "1.10"

    void onAdd() override;

private:
    void askForService();
    void checkVersion();
};
