#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

class CutSprite;

/// Lets a finger choose a whole number.
class Slider : public PictureWidget {
public:
    enum class Event { Pressed, Changed, Released };

    static Slider* create() { return make<Slider>(); }
    bool init() override;

    void setPictures(std::string_view bar, std::string_view progress, std::string_view ball);  ///< each may be empty
    void setMaximum(int maximum);                                                              ///< 100 by default; may be 0
    int getMaximum() const { return maximum_; }
    void setValue(int value);  ///< clamped; doesn't call the listener
    int getValue() const { return value_; }
    void onChange(Callback<void(Slider*, Event)> listener) { listener_ = std::move(listener); }

    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    bool keepsFinger() const override { return true; }

protected:
    Sprite* mainPicture() const override { return bar_; }
    void placePictures() override;
    Widget* createClone() const override { return Slider::create(); }
    void copyFrom(const Widget& other) override;

private:
    bool follow(const Touch& touch);  ///< returns whether the value has changed

    Callback<void(Slider*, Event)> listener_;
    Sprite* bar_ = nullptr;
    CutSprite* progress_ = nullptr;
    Sprite* ball_ = nullptr;
    int maximum_ = 100;
    int value_ = 0;
};

}  // namespace engine
