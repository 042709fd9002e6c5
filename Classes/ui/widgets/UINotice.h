#pragma once

#include "engine/ui/Layout.h"
#include "ui/UIPoint.h"

#include <string_view>

/// The mark on a button, tab or slot with something new: a red dot, or a hopping arrow. It is above its owner, and hidden at first.
class UINotice : public engine::Layout {
public:
    static constexpr std::string_view kDot = "icon_notice";
    static constexpr std::string_view kArrow = "content_notice";

    static UINotice* create() { return engine::make<UINotice>(); }

    /// Any kind but kArrow is the dot. Without a point and an offset, the dot stays in its place.
    void show(std::string_view kind = kDot, UIPoint::ePoint point = UIPoint::None, engine::Vec2 offset = {});
    void confirm();  ///< hides it

    void setContainerSize(engine::Size ownerSize);
    void setNoticeScale(float scale);
    void setNoticePoint(UIPoint::ePoint point, engine::Vec2 offset = {});  ///< in fractions of the size; zero keeps the offset
    void reloadUI();

    bool init() override;
    void onEnter() override;

private:
    engine::Node* createArrow();

    UIPoint::ePoint point_ = UIPoint::Center;
    engine::Vec2 offset_;
    engine::Hold<engine::Node> dot_;
};
