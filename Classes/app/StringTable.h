#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The texts of one table file by key, as long as the file stays the same.
class StringTable {
public:
    const std::string* find(std::string_view key) const;                 ///< null when there is none
    bool isRead() const { return read_; }                                ///< false for a missing or damaged file
    const std::vector<std::string>& getTexts() const { return texts_; }  ///< in the file's order

    void refresh(const std::string& path);  ///< reads the file again if it has changed

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    void parse(std::string_view content);

    std::uint64_t stamp_ = 0;
    bool read_ = false;
    std::vector<std::string> texts_;
    std::unordered_map<std::string, std::size_t, Hash, std::equal_to<>> places_;
};
