#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/ListView.h"
#include "ui/widgets/CustomUI.h"

/// Gives its node a row of pages that a swipe anywhere on the screen turns, one at a time. Every turn sends "move.scroll" with the page
/// that was asked for, which may be beyond the ends. Before it is attached, only the size can be set.
/// Nothing uses it yet.
class InfinityScroll : public engine::Component {
public:
    static InfinityScroll* create() { return engine::make<InfinityScroll>(); }

    void addItem(engine::Layout* page, int position = -1);  ///< −1 appends
    void moveIndex(int page);
    int getCurrentPage() const { return currentPage_; }  ///< −1 without pages
    engine::ListView* getListView() const { return list_.get(); }

    void setScrollSize(engine::Size size);
    engine::Size getScrollSize() const { return size_; }
    void setScrollAnchorPoint(engine::Vec2 anchor);
    engine::Vec2 getScrollAnchorPoint() const { return list_ ? list_->getAnchorPoint() : engine::Vec2{}; }
    void setScrollPosition(engine::Vec2 position);
    engine::Vec2 getScrollPosition() const { return list_ ? list_->getPosition() : engine::Vec2{}; }
    void setScrollSpace(float space);
    void setBackGroundImage(std::string_view picture);  ///< also sets the size, if there is none yet
    void enabledClipping(bool on);

    bool init() override;
    void onAdd() override;
    void onRemove() override;

private:
    void createSwipeArea();
    void swiped(float leftwards);

    engine::Weak<engine::ListView> list_;
    engine::Weak<engine::Button> swipeArea_;
    engine::Size size_;
    int currentPage_ = -1;
};

/// A page for an InfinityScroll: a picture with a caption, and an invisible button over both.
class InfinitySlot : public engine::Layout {
public:
    static InfinitySlot* create() { return engine::make<InfinitySlot>(); }
    bool init() override;

    void loadTexture(std::string_view picture);  ///< also sets the size, if there is none yet
    void setSlotSize(engine::Size size);
    engine::Size getSlotSize() const { return slotSize_; }
    void addTouchEvent(CustomUI::TouchListener listener);

    void setString(std::string_view text);
    void setTextColor(engine::Color color);
    void setFontSize(float size);
    void setTextPoint(engine::Vec2 anchor, float margin);  ///< at that corner or edge

    engine::ImageView* getImg() const { return picture_; }
    engine::Button* getButton() const { return button_; }

private:
    engine::ImageView* picture_ = nullptr;
    engine::Text* caption_ = nullptr;
    engine::Button* button_ = nullptr;
    engine::Size slotSize_;
};
