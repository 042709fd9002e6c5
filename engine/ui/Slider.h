#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

/// A whole number that the finger sets.
class Slider : public PictureWidget {
public:
    enum class Event { Pressed, Changed, Released };

    static Slider* create();
    bool init() override;

    void setPictures(std::string_view bar, std::string_view progress, std::string_view ball);   ///< each may be empty
    void setMaximum(int maximum);              ///< 100 at first; may be 0
    int getMaximum() const { return maximum_; }
    void setValue(int value);                  ///< clamps and reports nothing
    int getValue() const { return value_; }
    void onChange(Callback<void(Slider*, Event)> listener);

    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    void setContentSize(Size size) override;

protected:
    std::vector<Sprite*> pictures() const override { return {bar_}; }
    Widget* createClone() const override { return Slider::create(); }
    void copyFrom(const Widget& other) override;

private:
    void follow(const Touch& touch, Event event);
    void place();

    Callback<void(Slider*, Event)> listener_;
    Sprite* bar_ = nullptr;
    Sprite* progress_ = nullptr;
    Sprite* ball_ = nullptr;
    int maximum_ = 100;
    int value_ = 0;
};

}  // namespace engine
