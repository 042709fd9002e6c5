#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Pictures.h"

#include <vector>

namespace engine {

/// A rectangle in one colour with sharp edges.
class Fill : public Drawable {
public:
    static Fill* create(Size size, Color color, int opacity = 255);
    bool init(Size size, Color color, int opacity = 255);
    void draw(Renderer& renderer) override;
};

/// A filled convex polygon with a border. Half of the border's width is inside.
class Shape : public Drawable {
public:
    static Shape* create(std::vector<Vec2> points, ColorF fill, float borderWidth = 2, ColorF border = {});
    bool init(std::vector<Vec2> points, ColorF fill, float borderWidth, ColorF border);
    Rect drawnBox() const override;
    void draw(Renderer& renderer) override;

private:
    std::vector<Vec2> points_;
    ColorF fill_;
    ColorF border_;
    float borderWidth_ = 0;
};

/// A picture that is revealed clockwise from the top, like by the hand of a clock.
class Ring : public Drawable {
public:
    static Ring* create(std::string_view picture);
    bool init(std::string_view picture);
    void setPicture(std::string_view picture);
    void setPercent(float percent);
    float getPercent() const { return percent_; }
    void draw(Renderer& renderer) override;

private:
    Hold<Picture> picture_;
    float percent_ = 0;
};

}  // namespace engine
