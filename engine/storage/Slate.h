#pragma once

#include "engine/core/Value.h"

#include <set>
#include <string>
#include <string_view>

namespace engine {

/// A page beside a database, for the few values that change all the time: it is written over and over, where the database's log would
/// grow with each of them. A kill leaves it whole, and a damaged one counts for nothing.
class Slate {
public:
    using Keys = std::set<std::string, std::less<>>;

    explicit Slate(std::string path) : path_(std::move(path)) {}
    ~Slate();
    Slate(const Slate&) = delete;
    Slate& operator=(const Slate&) = delete;

    /// In place of what stood there. Keys without a value are noted as removed. False when they don't fit: only whole numbers and short
    /// plain texts do.
    bool write(std::string_view state, const ValueMap& values, const Keys& keys);

    /// Brings the values up to date, and gives the keys; none when the page was written in another state of the database.
    Keys read(std::string_view state, ValueMap& values) const;

private:
    std::string path_;
    int file_ = -1;
};

}  // namespace engine
