#pragma once

#include "battle/characters/CharBaseComponent.h"

class DamagePanel;

/// The damage that a character has dealt, for its row in the damage panel.
class CharDPS : public CharBaseComponent {
public:
    void reloadDPS();  ///< takes its row; nothing is counted before
    void addDPS(FloatsInteger damage);
    FloatsInteger getDPS() const { return total_; }
    void reset();  ///< one that had a row empties the whole panel

private:
    engine::Weak<DamagePanel> panel_;
    FloatsInteger total_;
};
