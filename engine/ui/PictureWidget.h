#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Widget.h"

#include <optional>
#include <vector>

namespace engine {

/// What the widgets made of pictures share: how a picture and the widget's size go together.
/// A size set by the program stands until the next picture; with fitting off or with slices it holds against all.
class PictureWidget : public Widget {
public:
    void setFitsPicture(bool fits);  ///< on at first: every new picture gives the widget its size
    bool isFittingPicture() const { return fits_; }
    void setSlices(Rect middle);  ///< the part that stretches, from the top left; all 0 means thirds
    void clearSlices();
    Size getPictureSize() const;  ///< the picture's own size
    void setContentSize(Size size) override;

protected:
    virtual Sprite* mainPicture() const = 0;                ///< the one that gives the size
    Sprite* addPicture(Sprite* sprite = Sprite::create());  ///< one of the widget's own, as large as the widget
    void setPicture(Sprite* sprite, std::string_view name);
    virtual void placePictures();           ///< after a new picture or size
    void keepInProportion(Sprite* sprite);  ///< stretched only as much as the main picture is
    void copyPicture(Sprite* sprite, const Sprite* other);
    void copyFrom(const Widget& other) override;

private:
    bool keepsSize() const { return ownSize_ && (!fits_ || slices_); }

    std::vector<Sprite*> sprites_;
    std::optional<Rect> slices_;
    std::optional<Size> ownSize_;  // set by the program
    bool fits_ = true;
    bool sizing_ = false;  // a picture is giving the size
};

}  // namespace engine
