#pragma once

#include "battle/characters/CharBaseComponent.h"

class DamagePanel;

/// The damage that a character has dealt, for its row in the damage panel.
class CharDPS : public CharBaseComponent {
public:
    void reloadDPS();  ///< gets its row; damage is counted only from then on
    void addDPS(FloatsInteger damage);
    FloatsInteger getDPS() const { return total_; }
    void reset();  ///< also clears the whole panel if it had a row

private:
    engine::Weak<DamagePanel> panel_;
    FloatsInteger total_;
};
