#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

/// A check box or switch. On a tap, the click listener is called first, and then the box inverts its current state.
class CheckBox : public PictureWidget {
public:
    struct Look {
        std::string background, selectedBackground, mark, disabledBackground, disabledMark;
    };

    static CheckBox* create(const Look& look = {});
    bool init() override;

    void setLook(const Look& look);
    void setSelected(bool selected);  ///< without calling a listener
    bool isSelected() const { return selected_; }
    void setBright(bool bright) override;
    void onTouchEnded(const Touch& touch) override;

protected:
    Sprite* mainPicture() const override { return sprites_[Background]; }
    void placePictures() override;
    Widget* createClone() const override { return CheckBox::create(); }
    void copyFrom(const Widget& other) override;

private:
    enum Part { Background, SelectedBackground, DisabledBackground, Mark, DisabledMark, Parts };
    void showState();

    Sprite* sprites_[Parts] = {};
    bool selected_ = false;
};

}  // namespace engine
