/*
 * Shows one picture as a widget and leaves the sizing to PictureWidget.
 */
#include "engine/ui/ImageView.h"

#include "engine/ui/Button.h"

namespace engine {

ImageView* ImageView::create(std::string_view picture)
{
    auto* view = make<ImageView>();
    if (!picture.empty()) view->setPicture(picture);
    return view;
}

bool ImageView::init()
{
    PictureWidget::init();
    sprite_ = addPicture();
    return true;
}

// The picture goes first, because the base's copy ends by placing the sprites at the widget's
// size.
void ImageView::copyFrom(const Widget& other)
{
    copyPicture(sprite_, static_cast<const ImageView&>(other).sprite_);
    PictureWidget::copyFrom(other);
}

// A node of another kind, or null, is ignored.
void showPicture(Node* node, std::string_view name)
{
    if (auto* sprite = dynamic_cast<Sprite*>(node))
        sprite->setPicture(name);
    else if (auto* view = dynamic_cast<ImageView*>(node))
        view->setPicture(name);
    else if (auto* button = dynamic_cast<Button*>(node))
        button->loadTextures(name, name, name);
}

}  // namespace engine
