#pragma once

#include "engine/text/Label.h"
#include "engine/ui/PictureWidget.h"

namespace engine {

/// A button with pictures for three states, and a title. Without its own picture, the pressed state is a darker version of the normal one.
class Button : public PictureWidget {
public:
    enum State { Normal, Pressed, Disabled };

    static Button* create(std::string_view normal = {}, std::string_view pressed = {}, std::string_view disabled = {});
    bool init() override;

    void loadTextures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    virtual void loadTextureNormal(std::string_view picture);
    virtual void loadTexturePressed(std::string_view picture);
    virtual void loadTextureDisabled(std::string_view picture);
    Sprite* getPicture(State state);  ///< not among the children; can be drawn grey

    Label* getTitle();  ///< created on first use; not among the children
    void setTitle(std::string_view text) { getTitle()->setString(text); }
    void setBright(bool bright) override;

protected:
    Sprite* mainPicture() const override { return states_[Normal]; }
    void placePictures() override;
    Widget* createClone() const override { return Button::create(); }
    void copyFrom(const Widget& other) override;
    void showPressed(bool pressed) override;
    void showState();

private:
    void load(State state, std::string_view picture);

    Sprite* states_[3] = {};
    Label* title_ = nullptr;
};

}  // namespace engine
