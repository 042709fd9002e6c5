#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

struct zip;

namespace engine {

/// The files in an installed app package, which can't change while the program is running.
class Package {
public:
    static std::unique_ptr<Package> open(const std::string& archive);  ///< null if it isn't an archive
    ~Package();

    bool contains(const std::string& name) const { return entries_.contains(name); }
    std::optional<std::string> read(const std::string& name) const;

private:
    explicit Package(zip* archive);

    zip* archive_;
    std::unordered_map<std::string, std::uint64_t> entries_;
    mutable std::mutex reading_;
};

}  // namespace engine
