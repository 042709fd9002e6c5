#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Widget.h"

#include <optional>
#include <vector>

namespace engine {

/// What the widgets made of pictures share: how a picture and the widget's size go together.
class PictureWidget : public Widget {
public:
    void setFitsPicture(bool fits);             ///< on at first: every new picture gives the widget its size
    bool isFittingPicture() const { return fits_; }
    void setSlices(Rect middle);
    void clearSlices();
    Size getPictureSize() const;                ///< the picture's own size
    void setContentSize(Size size) override;

protected:
    virtual std::vector<Sprite*> pictures() const = 0;   ///< the first one gives the size
    void placePictures();                                ///< after a new picture or size
    void pictureChanged(Sprite* sprite, std::string_view name);
    void copyFrom(const Widget& other) override;

    bool fits_ = true;
    bool sizeSet_ = false;
    std::optional<Rect> slices_;
};

}  // namespace engine
