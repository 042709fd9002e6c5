#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Pictures.h"

#include <vector>

namespace engine {

/// A rectangle of one colour with hard edges.
class Fill : public Drawable {
public:
    static Fill* create(Size size, Color color, int opacity = 255);
    bool init(Size size, Color color, int opacity = 255);
    void draw(Renderer& renderer) override;
};

/// A filled convex polygon with a border, half of it inside.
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

/// A picture revealed by a turning hand that starts at the top and runs clockwise.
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
