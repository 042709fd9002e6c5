#pragma once

#include "ui/popups/PopupInterface.h"

/// Everything that the player's collection gives: the owned effects on every hero and the income bonuses. A tap on a row explains it.
class PopupOwnedEffect : public PopupInterface {
public:
    PopupOwnedEffect();

protected:
    void createUI() override;
};
