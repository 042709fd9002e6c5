#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The texts of one table file by key. They stay valid until the file changes.
class StringTable {
public:
    explicit StringTable(std::string path) : path_(std::move(path)) {}

    const std::string* find(std::string_view key) const;                 ///< null if there is none
    bool isRead() const { return read_; }                                ///< false for a missing or damaged file
    const std::vector<std::string>& getTexts() const { return texts_; }  ///< in the file's order

    void refresh();                             ///< reads the file again if it has changed; looks at the disk once per frame
    void distrust() { checkedFrame_.reset(); }  ///< makes the next refresh look at the disk in any case

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    void parse(std::string_view content);

    std::string path_;
    std::optional<std::int64_t> checkedFrame_;
    std::uint64_t stamp_ = 0;
    bool read_ = false;
    std::vector<std::string> texts_;
    std::unordered_map<std::string, std::size_t, Hash, std::equal_to<>> places_;
};
