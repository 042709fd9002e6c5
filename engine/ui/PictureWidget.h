#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Widget.h"

#include <optional>
#include <vector>

namespace engine {

/// Base of all widgets made of pictures, whose size depends on the picture.
/// A size set by the program is kept until the next picture, or permanently if fitting is off or there are slices.
class PictureWidget : public Widget {
public:
    void setFitsPicture(bool fits);  ///< on by default: the widget gets the size of every new picture
    bool isFittingPicture() const { return fits_; }
    void setSlices(Rect middle);  ///< the part that stretches, from the top left; 0 × 0 means thirds
    void clearSlices();
    Size getPictureSize() const;  ///< the picture's own size
    void setContentSize(Size size) override;

protected:
    virtual Sprite* mainPicture() const = 0;                ///< the one that determines the size
    Sprite* addPicture(Sprite* sprite = Sprite::create());  ///< adds a part that is as large as the widget
    void setPicture(Sprite* sprite, std::string_view name);
    virtual void placePictures();           ///< called after a new picture or size
    void keepInProportion(Sprite* sprite);  ///< stretches it only as much as the main picture
    void copyPicture(Sprite* sprite, const Sprite* other);
    void copyFrom(const Widget& other) override;

private:
    bool keepsSize() const { return ownSize_ && (!fits_ || slices_); }

    std::vector<Sprite*> sprites_;
    std::optional<Rect> slices_;
    std::optional<Size> ownSize_;  // set by the program
    bool fits_ = true;
    bool sizing_ = false;  // a picture is changing the size
};

}  // namespace engine
