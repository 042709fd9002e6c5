/*
 * Holds what the treasure games share on screen: framed pictures, a combo label and a four-way
 * pad. In the label, a hit goes through showNumber(), which restarts the number's entrance and
 * hides it about a second later, while a miss shows only the word. The pad turns the start of a
 * touch into an offset from its middle, then into a direction, and passes that to its listener.
 */
#include "modes/dungeon/treasure/TreasureWidgets.h"

#include "engine/action/Actions.h"

#include <cmath>

using namespace engine;

namespace {

constexpr ui::Sound kMissSound{2427};
constexpr float kRoom = 460;  // for a combo's number, which is up to 1.5 times as large when it pops in

}  // namespace

void addTreasureCard(Node* parent, std::string_view picture, const ui::Place& place)
{
    auto* card = ui::addPicture(parent, picture, {.fit = {250, 250}, .at = place});
    ui::addPicture(card, "res/dev/ui/menu/dungeon/img/img_slot_card_active.png", {.size = card->getContentSize() * 1.06f});
}

// --- The combo

bool ComboLabel::init(float fontSize)
{
    word_ = addFigure(this, "res/local/spine/dungeon/common/combo/");
    number_ = ui::addText(this, "", {.size = fontSize, .outline = 3, .at = ui::at({0, 0}, {0.5f, 1}), .name = "lbl_combo"});
    return true;
}

void ComboLabel::setCombo(std::string_view animation, int count)
{
    word_->play(animation, false);
    showNumber(std::to_string(count), -64, 1.2f, together({scaleTo(0.1f, 1), moveTo(0.15f, {0, -30})}));
}

void ComboLabel::setKCoinDungeonCombo(int coins)
{
    // The coin game shows no word for a hit, but setMiss() turns it on, so it is hidden again
    // here.
    word_->setVisible(false);
    // The final bounce of 10 up, 20 down and 10 up cancels out, so the number rests at y 0.
    showNumber(text("data_treasure_coins", coins), -40, 0.75f,
               sequence({scaleTo(0.05f, 1.5f), together({scaleTo(0.1f, 1), moveTo(0.1f, {0, 0})}), moveBy(0.05f, {0, 10}),
                         moveBy(0.025f, {0, -20}), moveBy(0.025f, {0, 10})}));
}

void ComboLabel::setMiss()
{
    word_->setVisible(true);
    word_->play("miss", false);
    ui::play(kMissSound);
    number_->stopActions();
    number_->setVisible(false);
}

void ComboLabel::showNumber(const std::string& caption, float y, float scale, Action* entrance)
{
    // A running sequence would end in hide() and take the new number with it.
    number_->stopActions();
    number_->setString(caption);
    ui::fitLine(number_, kRoom);
    number_->setPosition(0, y);
    number_->setScale(scale);
    number_->setVisible(true);
    number_->runAction(sequence({entrance, wait(1), hide()}));
}

// --- The pad

bool PTouchPad::init(float side, float deadSide, Listener touched)
{
    if (!Layout::init()) return false;
    setName("PTouchPad");
    setContentSize({side, side});
    auto* cross = ui::addPicture(this, "res/local/sprite/mode/treasure/img/img_crosspad_4way.png");

    setTouchEnabled(true);
    onTouch([=, this](Widget*, Phase phase) {
        if (phase != Phase::Began) return;
        const auto direction = getDirection(toLocal(getTouchStart()) - Vec2{side, side} / 2, deadSide);
        if (!direction) return;
        cross->stopActions();
        cross->runAction(sequence({scaleTo(0.03f, 0.95f), scaleTo(0.08f, 1)}));
        touched(*direction);
    });
    return true;
}

std::optional<TouchType> PTouchPad::getDirection(Vec2 fromMiddle, float deadSide)
{
    const float across = std::abs(fromMiddle.x), along = std::abs(fromMiddle.y);
    // With a dead side of 50, a touch within 25 of the middle on both axes is ignored. A tie
    // between the axes counts as vertical: (30, -40) and (40, -40) both give Bottom.
    if (std::max(across, along) <= deadSide / 2) return {};
    if (across > along) return fromMiddle.x < 0 ? TouchType::Left : TouchType::Right;
    return fromMiddle.y < 0 ? TouchType::Bottom : TouchType::Top;
}
