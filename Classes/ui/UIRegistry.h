#pragma once

#include <string_view>
#include <vector>

namespace engine {
class Node;
}

/// The nodes on one layer of the interface, in order of arrival, and the holds on play that come with them.
/// A node is taken off the list and its hold released by itself, whoever removes it.
class UIRegistry {
public:
    UIRegistry() = default;
    UIRegistry(const UIRegistry&) = delete;
    UIRegistry& operator=(const UIRegistry&) = delete;

    void add(engine::Node* layer, engine::Node* node, int order, bool holdsPlay);
    void remove(engine::Node* node);  ///< does nothing for a node that isn't registered
    void removeAll();                 ///< the newest ones first
    void forget(engine::Node* node);  ///< the node stays on its layer

    bool contains(const engine::Node* node) const;
    engine::Node* find(std::string_view name) const;  ///< the oldest one with that name
    std::vector<engine::Node*> getNodes() const;      ///< a copy of the list, valid until the frame ends
    bool isEmpty() const { return entries_.empty(); }
    bool isHoldingPlay() const;

private:
    class Registration;
    struct Entry {
        engine::Node* node;
        bool holdsPlay;
    };

    void drop(const engine::Node* node);

    std::vector<Entry> entries_;
};
