#include "debug/test_scene/StageTools.h"
#include "engine/ui/ScrollView.h"
#include "foundation/EventListenerDragTouch.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kCells = 50;
constexpr ui::Grid kGrid{.columns = 6, .cell = {100, 100}, .gap = {16, 16}, .margin = {40, 40}};
constexpr Color kOff{0, 0, 255};

class TouchGrid : public ScrollView {
public:
    bool init() override
    {
        if (!ScrollView::init()) return false;
        setContentSize({720, 400});
        setBackground({255, 0, 255});
        setClipping(true);
        setSwallowTouches(false);
        ui::setGrid(this, kGrid, kCells);
        for (int index = 0; index < kCells; ++index) {
            const std::string name = format("cell_%d", index + 1);
            cells_.push_back(ui::addBox(this, kGrid.cell, {.color = kOff, .at = ui::gridPlace(kGrid, index), .name = name}));
        }
        followFinger();
        return true;
    }

private:
    void followFinger()
    {
        auto* finger = EventListenerDragTouch::create();
        finger->setScrollView(this);
        finger->onPress = [this, finger](Vec2 point) {
            toggled_ = nullptr;
            if (cellAt(point)) finger->setTouchStartTimeNow(true);
        };
        finger->onDragMove = finger->onTap = [this](Vec2 point) { toggle(cellAt(point)); };
        finger->attach(this);
    }

    Layout* cellAt(Vec2 point) const
    {
        const auto cell = std::ranges::find_if(cells_, [point](Layout* each) { return each->contains(point); });
        return isShown() && contains(point) && cell != cells_.end() ? *cell : nullptr;
    }

    /// Toggles a cell once each time the finger enters it.
    void toggle(Layout* cell)
    {
        if (!cell || std::exchange(toggled_, cell) == cell) return;
        const bool isOn = cell->getTag() != 1;
        cell->setTag(isOn);
        cell->setBackground(isOn ? Color::white : kOff);
    }

    std::vector<Layout*> cells_;
    Layout* toggled_ = nullptr;
};

}  // namespace

void testkit::addTouchGrid(Buttons& buttons)
{
    auto* grid = ui::add(layer(), make<TouchGrid>(), ui::at(UIPoint::BottomCenter, {0, 200}));
    grid->setVisible(false);
    buttons.add("visible", [grid] { grid->setVisible(!grid->isVisible()); });
}
