#pragma once

#include "engine/core/Object.h"
#include "items/data/UserResDelegate.h"

#include <vector>

class UIResourceSlot;

/// Keeps a row of counters up to date with what the player owns, as long as it exists.
class ResourceCounters final : private UserResDelegate {
public:
    ResourceCounters();
    ResourceCounters(const ResourceCounters&) = delete;
    ResourceCounters& operator=(const ResourceCounters&) = delete;
    ~ResourceCounters();

    void add(UIResourceSlot* slot);
    void clear();  ///< removes the counters from the screen
    std::vector<UIResourceSlot*> getSlots() const;

private:
    void update(int itemId, int subId, int value, int change, bool isGain) override;
    void update(int itemId, int subId, FloatsInteger value, FloatsInteger change, bool isGain) override;
    void updateItem(int, int) override {}

    std::vector<engine::Weak<UIResourceSlot>> slots_;
};
