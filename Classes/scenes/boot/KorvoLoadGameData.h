#pragma once

#include "scenes/StepComponent.h"

/// Loads the content's tables and the sound effects. Without a usable database, the application ends.
class KorvoLoadGameData : public StepComponent {
public:
    void onAdd() override;
};
