#pragma once

#include "engine/ui/Layout.h"
#include "ui/widgets/CustomUI.h"

/// A square with an icon inside and a check mark that can be shown. Its position is the middle of its left edge.
class PCheckBox : public engine::Node {
public:
    static PCheckBox* create() { return engine::make<PCheckBox>(); }
    bool init() override;

    void setIcon(std::string_view picture);  ///< adds an icon, below the mark
    void selectedCheckBox(bool on);
    PCheckBox* addTouchEventListener(CustomUI::TouchListener listener);
    void setContentSize(engine::Size size) override;

private:
    engine::ImageView* box_ = nullptr;
    engine::Sprite* mark_ = nullptr;
};

/// Decides what a tap on a row means. Must be an engine object; the rows may outlive it.
class PCheckBoxDelegate {
public:
    virtual ~PCheckBoxDelegate() = default;
    virtual void selected(int itemId) = 0;
};

/// One row of a list of items to tick: a box with the item's icon, and its name. The row's tag is the item's id,
/// and is read when the row enters the scene. It never ticks itself.
class PCheckBoxLayout : public engine::Layout {
public:
    static PCheckBoxLayout* create() { return engine::make<PCheckBoxLayout>(); }
    bool init() override;

    void setPCheckBoxDelegate(PCheckBoxDelegate* delegate) { delegate_ = delegate; }
    void removeDelegate() { delegate_ = nullptr; }
    bool getSelectedBox() const { return selected_; }
    void setSelectedBox(bool selected) { selected_ = selected; }
    void selectedCheckBox() { box_->selectedCheckBox(selected_); }  ///< shows what was set

    void setBoxSize(engine::Size size);
    void setString(std::string_view text);
    void setFontSize(float size);

    void onEnter() override;

private:
    void showItem();

    PCheckBox* box_ = nullptr;
    engine::Text* label_ = nullptr;
    engine::Weak<PCheckBoxDelegate> delegate_;
    bool selected_ = false;
    bool showsItem_ = false;
};
