#pragma once

#include "engine/core/Format.h"
#include "ui/widgets/UIAnimPanel.h"

#include <optional>

/// An arrow at one end of a list, which moves while there is more beyond that end.
class MoreArrow : public UIAnimPanel {
public:
    bool init(std::string_view side)  ///< "top", "bottom", "left" or "right"
    {
        if (!UIAnimPanel::init()) return false;
        side_ = side;
        loadAnimation("res/local/spine/ui/icon_arrow_ui/");
        return true;
    }

    void setMore(bool more)
    {
        if (std::exchange(more_, more) != more) playAnimation(engine::format("arrow_%s_%s", side_, more ? "active" : "idle"), true);
    }

private:
    std::string side_;
    std::optional<bool> more_;
};
