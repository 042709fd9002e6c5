#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Pictures.h"

#include <optional>

namespace engine {

/// Shows a picture, stretched evenly or in nine slices. Without a picture its size is 0 × 0, and it draws nothing.
class Sprite : public Drawable {
public:
    static Sprite* create();
    static Sprite* create(std::string_view picture);
    static Sprite* create(Picture* picture);
    bool init() override;

    void setPicture(std::string_view name);  ///< also sets the picture's natural size
    virtual void setPicture(Picture* picture);
    Picture* getPicture() const { return picture_; }

    void setSlices(Rect middle);  ///< the part that stretches, from the top left; 0 × 0 means thirds
    void clearSlices();
    bool hasSlices() const { return slices_.has_value(); }
    void setFlipped(bool x, bool y);  ///< only the picture, not the children
    bool isFlippedX() const { return flippedX_; }
    bool isFlippedY() const { return flippedY_; }

    void draw(Renderer& renderer) override;

private:
    Hold<Picture> picture_;
    std::optional<Rect> slices_;
    bool flippedX_ = false;
    bool flippedY_ = false;
};

}  // namespace engine
