#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

/// A scroll view that stacks its items: from the top down, or from the left.
class ListView : public ScrollView {
public:
    static ListView* create() { return make<ListView>(); }
    bool init() override;

    void insert(Widget* item, int index);      ///< addChild appends
    void removeItem(int index);
    void removeAll() override;
    int getCount() const;
    Widget* getItem(int index) const;          ///< null outside
    int getIndex(const Node* item) const;      ///< −1 when it is none of them

    void setMargin(float margin);              ///< between items; negative ones overlap
    void setPadding(float left, float top);
    void setArranging(bool on);                ///< off leaves places and inner size to the game
    void setMagnet(bool on);                   ///< centres the nearest item after each scroll

    void jumpToItem(int index, Vec2 itemPoint, Vec2 viewPoint);
    void scrollToItem(int index, Vec2 itemPoint, Vec2 viewPoint, float seconds = 0.25f);

protected:
    Widget* createClone() const override { return ListView::create(); }
    void copyFrom(const Widget& other) override;
    void arrange() override;
    void fingerLifted(Vec2 moved, Vec2 speed) override;

private:
    float margin_ = 0;
    Vec2 padding_;
    bool arranging_ = true;
    bool magnet_ = false;
};

}  // namespace engine
