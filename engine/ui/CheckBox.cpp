#include "engine/ui/CheckBox.h"

namespace engine {

CheckBox* CheckBox::create(const Look& look)
{
    auto* box = make<CheckBox>();
    box->setLook(look);
    return box;
}

bool CheckBox::init()
{
    PictureWidget::init();
    for (Sprite*& sprite : sprites_) sprite = addPicture();
    setTouchEnabled(true);
    return true;
}

void CheckBox::setLook(const Look& look)
{
    setPicture(sprites_[Background], look.background);
    setPicture(sprites_[SelectedBackground], look.selectedBackground);
    setPicture(sprites_[DisabledBackground], look.disabledBackground);
    setPicture(sprites_[Mark], look.mark);
    setPicture(sprites_[DisabledMark], look.disabledMark);
    showState();
}

void CheckBox::setSelected(bool selected)
{
    selected_ = selected;
    showState();
}

void CheckBox::setBright(bool bright)
{
    PictureWidget::setBright(bright);
    showState();
}

void CheckBox::onTouchEnded(const Touch& touch)
{
    PictureWidget::onTouchEnded(touch);
    setSelected(!selected_);  // the listener may have changed it: for tabs, it deselects all of them
}

void CheckBox::placePictures()
{
    PictureWidget::placePictures();
    keepInProportion(sprites_[Mark]);
    keepInProportion(sprites_[DisabledMark]);
}

void CheckBox::showState()
{
    const auto either = [this](bool wanted, Part part, Part otherwise) {
        return wanted && sprites_[part]->getPicture() ? part : otherwise;
    };
    const Part background = either(!isBright(), DisabledBackground, either(selected_, SelectedBackground, Background));
    const Part mark = either(!isBright(), DisabledMark, Mark);
    for (int part = 0; part < Parts; ++part) sprites_[part]->setVisible(part == background || (part == mark && selected_));
}

void CheckBox::copyFrom(const Widget& other)
{
    const auto& box = static_cast<const CheckBox&>(other);
    for (int part = 0; part < Parts; ++part) copyPicture(sprites_[part], box.sprites_[part]);
    selected_ = box.selected_;
    PictureWidget::copyFrom(other);
    showState();
}

}  // namespace engine
