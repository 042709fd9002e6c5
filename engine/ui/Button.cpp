#include "engine/ui/Button.h"

namespace engine {

Button* Button::create(std::string_view normal, std::string_view pressed, std::string_view disabled)
{
    auto* button = make<Button>();
    if (!normal.empty() || !pressed.empty() || !disabled.empty()) button->loadTextures(normal, pressed, disabled);
    return button;
}

bool Button::init()
{
    PictureWidget::init();
    states_[Normal] = addPicture();
    setTouchEnabled(true);
    return true;
}

void Button::loadTextures(std::string_view normal, std::string_view pressed, std::string_view disabled)
{
    loadTextureNormal(normal);
    loadTexturePressed(pressed);
    loadTextureDisabled(disabled);
}

void Button::loadTextureNormal(std::string_view picture) { load(Normal, picture); }
void Button::loadTexturePressed(std::string_view picture) { load(Pressed, picture); }
void Button::loadTextureDisabled(std::string_view picture) { load(Disabled, picture); }

void Button::load(State state, std::string_view picture)
{
    if (states_[state] || !picture.empty()) setPicture(getPicture(state), picture);
    showState();
}

// Most buttons have only one picture, so the sprites for other states are created when they are needed.
Sprite* Button::getPicture(State state)
{
    if (!states_[state]) {
        states_[state] = addPicture();
        placePictures();
        showState();
    }
    return states_[state];
}

Label* Button::getTitle()
{
    if (!title_) {
        title_ = Label::create();
        addLook(title_);
        placePictures();
    }
    return title_;
}

void Button::placePictures()
{
    PictureWidget::placePictures();
    if (title_) title_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

void Button::setBright(bool bright)
{
    PictureWidget::setBright(bright);
    showState();
}

void Button::showPressed(bool) { showState(); }

void Button::showState()
{
    State shown = !isBright() ? Disabled : isPressed() ? Pressed : Normal;
    const auto pictureOf = [this](State state) { return states_[state] ? states_[state]->getPicture() : nullptr; };
    if (!pictureOf(shown)) shown = Normal;
    setDimmed(isPressed() && isBright() && (shown == Normal || pictureOf(Pressed) == pictureOf(Normal)));
    for (int state : {Normal, Pressed, Disabled})
        if (states_[state]) states_[state]->setVisible(state == shown);
}

void Button::copyFrom(const Widget& other)
{
    const auto& button = static_cast<const Button&>(other);
    for (State state : {Normal, Pressed, Disabled})
        if (button.states_[state]) copyPicture(getPicture(state), button.states_[state]);
    if (button.title_) getTitle()->copy(*button.title_);
    PictureWidget::copyFrom(other);
    showState();
}

}  // namespace engine
