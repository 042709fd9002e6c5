#pragma once

#include "modes/dungeon/treasure/TreasureFigure.h"
#include "ui/Screen.h"

#include <optional>

void addTreasureCard(engine::Node* parent, std::string_view picture, const ui::Place& place);  ///< a game's picture, framed

/// The combo of the key and the coin game: a number that pops in, under a word for the kind of hit.
class ComboLabel : public engine::Node {
public:
    static ComboLabel* create(float fontSize) { return engine::make<ComboLabel>(fontSize); }
    bool init(float fontSize);

    void setNormalCombo(int count) { setCombo("normal", count); }
    void setPowerCombo(int count) { setCombo("power", count); }
    void setKCoinDungeonCombo(int coins);  ///< shows the coins of the run so far instead of the combo
    void setMiss();

private:
    void setCombo(std::string_view animation, int count);
    void showNumber(const std::string& caption, float y, float scale, engine::Action* entrance);

    engine::Skeleton* word_ = nullptr;
    engine::Text* number_ = nullptr;
};

enum class TouchType { Left = 1, Right = 2, Top = 3, Bottom = 4 };

/// The coin game's four-way pad. Every new touch counts, except on the dead square in the middle.
class PTouchPad : public engine::Layout {
public:
    using Listener = engine::Callback<void(TouchType)>;

    static PTouchPad* create(float side, float deadSide, Listener touched) { return engine::make<PTouchPad>(side, deadSide, touched); }
    bool init(float side, float deadSide, Listener touched);

    static std::optional<TouchType> getDirection(engine::Vec2 fromMiddle, float deadSide);
};
