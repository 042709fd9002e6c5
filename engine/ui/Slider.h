#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

class CutSprite;

/// A whole number that the finger sets.
class Slider : public PictureWidget {
public:
    enum class Event { Pressed, Changed, Released };

    static Slider* create() { return make<Slider>(); }
    bool init() override;

    void setPictures(std::string_view bar, std::string_view progress, std::string_view ball);  ///< each may be empty
    void setMaximum(int maximum);                                                              ///< 100 at first; may be 0
    int getMaximum() const { return maximum_; }
    void setValue(int value);  ///< clamps and reports nothing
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
    bool follow(const Touch& touch);  ///< whether the value is new

    Callback<void(Slider*, Event)> listener_;
    Sprite* bar_ = nullptr;
    CutSprite* progress_ = nullptr;
    Sprite* ball_ = nullptr;
    int maximum_ = 100;
    int value_ = 0;
};

}  // namespace engine
