#pragma once

#include "engine/scene/Input.h"
#include "tests/InterfaceTest.h"
#include "ui/Screen.h"

#include <gmock/gmock.h>

MATCHER_P2(IsAt, x, y, "") { return std::abs(arg.x - float(x)) < 0.01f && std::abs(arg.y - float(y)) < 0.01f; }
MATCHER_P2(Measures, width, height, "")
{
    return std::abs(arg.width - float(width)) < 0.01f && std::abs(arg.height - float(height)) < 0.01f;
}

/// Short names for sample content, and steps that many tests of widgets need.
class WidgetTest : public InterfaceTest {
public:
    static constexpr const char* kGold = "res/dev/ui/common/icon/img/icon_gold.png";
    static constexpr const char* kKnight = "res/dev/ui/sample/card_knight.png";
    static constexpr const char* kHalo = "res/local/spine/sample/halo/";
    static constexpr const char* kRow = "res/dev/csb/sample/row.csb";

    static engine::Node* menu() { return root()->getMenuUI(); }

    template <class T>
    static T* centered()
    {
        return ui::add(menu(), T::create());
    }

    /// A finger that strays this far to the right and comes back before it lifts.
    static void wobble(const engine::Node* node, float distance)
    {
        const engine::Vec2 middle = node->getWorldBox().center();
        engine::Input::touchBegan(0, middle);
        frames();
        engine::Input::touchMoved(0, middle + engine::Vec2{distance, 0});
        frames();
        engine::Input::touchEnded(0, middle);
        frames();
    }

    static bool isGray(const engine::Node* node) { return dynamic_cast<const engine::Drawable&>(*node).getShader() != nullptr; }
};
