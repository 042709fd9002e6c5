#pragma once

#include "ui/Screen.h"
#include "ui/UIHelper.h"

namespace engine {
class CheckBox;
}

/// One entry of a ring of menus.
struct LinkedData {
    LinkedData* next = nullptr;
    LinkedData* previous = nullptr;
    int value = 0;
};

/// One button of a sliding menu: a picture on its selection mark, a label, and an invisible button over both.
class LinkedListNode : public engine::Node {
public:
    enum class UI_TYPE { Background, Label, Button };

    static constexpr engine::Size kSlotSize{203, 110};
    static constexpr float kSlotGap = 50;

    bool init() override;

    virtual void setData(LinkedData* data) { data_ = data; }
    LinkedData* getData() const { return data_; }

    void setIMG(UI_TYPE part, std::string_view picture, Custom::Source source = Custom::Source::Frame);
    void setUISize(UI_TYPE part, engine::Size size);  ///< 0 × 0 means the picture's size; for the button, the background's
    void setUIPoint(UI_TYPE part, engine::Vec2 anchor, engine::Vec2 factor);  ///< in fractions of the part's parent
    void setFontSize(int size) { label_->setFontSize(float(size)); }
    void setString(std::string_view text);
    void setSelect(bool selected);
    void setNotice(bool shown) { UIHelper::setNotice(button_, shown, {-0.1f, -0.1f}); }
    void addTouchEventListener(engine::Callback<void()> tapped) { ui::onTap(button_, std::move(tapped)); }

private:
    void uiReload();

    LinkedData* data_ = nullptr;
    engine::Sprite* background_ = nullptr;
    engine::CheckBox* mark_ = nullptr;
    engine::Text* label_ = nullptr;
    CustomUI* button_ = nullptr;
    ui::Place places_[3] = {{}, ui::atShare({0.5f, 0.5f}, {0.5f, 0}), {}};  ///< by UI_TYPE
    engine::Size backgroundSize_, buttonSize_;
};
