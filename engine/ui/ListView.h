#pragma once

#include "engine/ui/ScrollView.h"

#include <unordered_set>

namespace engine {

/// A scroll view that arranges its items from the top down or from left to right.
class ListView : public ScrollView {
public:
    static ListView* create() { return make<ListView>(); }

    void insert(Widget* item, int index);  ///< addChild appends
    void removeItem(int index);
    int getCount() const;
    Widget* getItem(int index) const;      ///< null outside
    int getIndex(const Node* item) const;  ///< −1 if it isn't one of them

    void setMargin(float margin);  ///< between items; negative ones overlap
    float getMargin() const { return margin_; }
    void setPadding(float left, float top);
    void setMagnet(bool on);  ///< centres the nearest item after each scroll

    /// These move a point of the item to a point of the view, both as fractions of the size.
    void jumpToItem(int index, Vec2 itemPoint, Vec2 viewPoint);
    void scrollToItem(int index, Vec2 itemPoint, Vec2 viewPoint, float seconds = 0.25f);

protected:
    Widget* createClone() const override { return ListView::create(); }
    void copyFrom(const Widget& other) override;
    void arrange() override;
    void childAdded(Node* child) override;
    void childrenRemoved() override;
    void fingerLifted(Vec2 moved, Vec2 speed) override;

private:
    const std::vector<Weak<Widget>>& items() const;
    bool isSideways() const { return getDirection() == Direction::Horizontal; }
    Vec2 placeFor(const Widget& item, Vec2 itemPoint, Vec2 viewPoint) const;

    mutable std::vector<Weak<Widget>> items_;      // may contain some that have been removed
    std::unordered_set<const Widget*> everAdded_;  // only these can be in the list already; never dereferenced
    float margin_ = 0;
    Vec2 padding_;
    bool magnet_ = false;
};

}  // namespace engine
