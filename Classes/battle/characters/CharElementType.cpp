/*
 * Builds a badge from a plate with three sprites on it and switches between two looks. With a
 * class, the element's disc lies under the class icon and a small sign sits in the corner. With
 * class 0, the element's own icon fills the centre and the other two are hidden.
 */
#include "battle/characters/CharElementType.h"

#include "battle/characters/AtlasManager.h"
#include "ui/Screen.h"

namespace {

const ui::Place kSignPlace = ui::at(UIPoint::BottomRight, {8, -8});

}  // namespace

bool CharElementType::init()
{
    background_ = ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_slot_element.png");
    background_->setCascadeOpacity(false);
    elementIcon_ = ui::add(background_, engine::Sprite::create());
    classIcon_ = ui::add(background_, engine::Sprite::create());
    elementSign_ = ui::add(background_, engine::Sprite::create(), kSignPlace);
    elementSign_->setScale(0.6f);
    return true;
}

void CharElementType::setElementType(int element, int heroClass)
{
    elementIcon_->setPicture(heroClass != 0 ? AtlasManager::getCharELypeBG(element) : AtlasManager::getElementIcon(element));
    classIcon_->setPicture(AtlasManager::getCharClassType(heroClass));
    classIcon_->setVisible(heroClass != 0);
    elementSign_->setPicture(AtlasManager::getElementIcon(element));
    elementSign_->setVisible(heroClass != 0);
}

void CharElementType::setUIAnchor(engine::Vec2 anchor) { background_->setAnchorPoint(anchor); }

void CharElementType::setUIPosition(engine::Vec2 position) { background_->setPosition(position); }

void CharElementType::setBg(std::string_view picture)
{
    // The new plate may have another size, so the icons are placed again relative to it.
    background_->setPicture(picture);
    ui::place(elementIcon_, UIPoint::Center);
    ui::place(classIcon_, UIPoint::Center);
    ui::place(elementSign_, kSignPlace);
}

// Uses opacity because hiding the node would hide its children as well; init() turned off the
// cascade, so the icons stay opaque.
void CharElementType::setBGVisible(bool visible) { background_->setOpacity(visible ? 255 : 0); }

engine::Size CharElementType::getBGContentSize() const { return background_->getContentSize(); }
