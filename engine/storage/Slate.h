#pragma once

#include "engine/core/Value.h"

#include <set>
#include <string>
#include <string_view>

namespace engine {

/// A page beside a database, for the few values that change all the time. It is overwritten each time, while the database's log would
/// grow with each change. Killing the process doesn't damage it, and a damaged page is ignored.
class Slate {
public:
    using Keys = std::set<std::string, std::less<>>;

    explicit Slate(std::string path) : path_(std::move(path)) {}
    ~Slate();
    Slate(const Slate&) = delete;
    Slate& operator=(const Slate&) = delete;

    /// Replaces the old content. Keys without a value are noted as removed. False if the values don't fit: it only has space for integers
    /// and short, simple texts.
    bool write(std::string_view state, const ValueMap& values, const Keys& keys);

    /// Updates the values, and returns their keys; none if the page was written in another state of the database.
    Keys read(std::string_view state, ValueMap& values) const;

private:
    std::string path_;
    int file_ = -1;
};

}  // namespace engine
