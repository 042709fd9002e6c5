#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

/// A picture that can take touches.
class ImageView : public PictureWidget {
public:
    static ImageView* create(std::string_view picture = {});
    bool init() override;

    void setPicture(std::string_view name) { PictureWidget::setPicture(sprite_, name); }
    Sprite* getSprite() const { return sprite_; }  ///< not among the children; can be drawn grey

protected:
    Sprite* mainPicture() const override { return sprite_; }
    Widget* createClone() const override { return ImageView::create(); }
    void copyFrom(const Widget& other) override;

private:
    Sprite* sprite_ = nullptr;
};

/// Works for sprites, image views and buttons (all states), whichever a layout has.
void showPicture(Node* node, std::string_view name);

}  // namespace engine
