#pragma once

#include "engine/ui/Layout.h"
#include "foundation/EventListenerDragTouch.h"

#include <set>

class ItemGrid;

/// The equipment of one class, where the player selects what to extract: with taps, or by resting a finger on a tile and dragging.
/// Worn pieces come last, and can't be selected.
class ContainerEquipmentExtract : public engine::Layout {
public:
    static ContainerEquipmentExtract* create(engine::Size size, engine::Callback<void()> selectionChanged);

    void setData(int heroClass, const std::set<int>& grades);        ///< reads the pieces again; those still listed stay selected
    const std::set<int>& getSelection() const { return selected_; }  ///< record ids
    bool isAllSelectEquipment() const;
    void onSelectEquipment();  ///< selects all, or none if all are selected

private:
    void createEquipmentSlotTouchEvent();
    engine::Node* createSlot(int index);
    void showSelection();
    bool isSelectable(int index) const { return index >= 0 && index < selectable_; }
    void toggle(int index);

    void press(engine::Vec2 point);
    void drag(engine::Vec2 point);

    engine::Callback<void()> selectionChanged_;
    ItemGrid* grid_ = nullptr;
    engine::Hold<EventListenerDragTouch> touches_;
    int heroClass_ = 0;
    std::vector<int> recordIds_;
    int selectable_ = 0;  ///< the first tiles, up to this many, can be selected
    std::set<int> selected_;
    int pressed_ = -1;
    int lastToggled_ = -1;
};
