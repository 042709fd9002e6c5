#pragma once

#include "engine/core/Color.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widget.h"

namespace engine {

/// A box with a size, a background and clipping. Its children can be anywhere.
class Layout : public Widget {
public:
    static Layout* create() { return make<Layout>(); }
    static Layout* create(Size size);
    bool init() override;

    void setBackground(Color color, int opacity = 255);  ///< solid
    void setBackgroundOn(bool on);                       ///< keeps colour and opacity
    bool isBackgroundOn() const { return backgroundOn_; }
    Color getBackground() const { return background_; }
    void setBackgroundOpacity(int opacity);
    int getBackgroundOpacity() const { return backgroundOpacity_; }
    void setBackgroundPicture(std::string_view picture, int opacity = 255);
    void setBackgroundSlices(Rect middle);
    Size getBackgroundPictureSize() const;  ///< 0 × 0 without one

    virtual void setClipping(bool on);  ///< clips the children to the rectangle; off by default

    bool cuts(Vec2 worldPoint) const override;
    void draw(Renderer& renderer) override;
    void drawTree(Renderer& renderer) override;
    void setContentSize(Size size) override;

protected:
    Widget* createClone() const override { return Layout::create(); }
    void copyFrom(const Widget& other) override;

private:
    Sprite* backgroundPicture();

    Color background_ = Color::white;
    int backgroundOpacity_ = 255;
    bool backgroundOn_ = false;
    bool clipping_ = false;
    Sprite* backgroundPicture_ = nullptr;
    std::optional<Rect> backgroundSlices_;
};

}  // namespace engine
