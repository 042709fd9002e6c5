/*
 * Indexes the names in a zip archive once, when it is opened, so that a read goes straight from
 * name to entry number. Reads share one handle, which stays open as long as the object.
 */
#include "engine/storage/Package.h"

#include <zip.h>

namespace engine {

namespace {
constexpr std::string_view kAssets = "assets/";  // their folder in an app package
}

std::unique_ptr<Package> Package::open(const std::string& archive)
{
    zip* handle = zip_open(archive.c_str(), ZIP_RDONLY, nullptr);
    return handle ? std::unique_ptr<Package>(new Package(handle)) : nullptr;
}

Package::Package(zip* archive) : archive_(archive)
{
    const auto count = zip_get_num_entries(archive_, 0);
    for (zip_int64_t index = 0; index < count; ++index) {
        const char* name = zip_get_name(archive_, zip_uint64_t(index), 0);
        if (!name) continue;
        std::string_view inside = name;
        if (!inside.starts_with(kAssets) || inside.ends_with('/')) continue;
        // "assets/ui/a.png" gets the key "ui/a.png". If a name occurs twice, the first entry
        // stays.
        entries_.emplace(inside.substr(kAssets.size()), index);
    }
}

Package::~Package() { zip_discard(archive_); }

std::optional<std::string> Package::read(const std::string& name) const
{
    const auto entry = entries_.find(name);
    if (entry == entries_.end()) return std::nullopt;

    // The map doesn't change after the constructor, so only the shared handle needs the lock.
    const std::lock_guard lock(reading_);
    zip_stat_t status;
    if (zip_stat_index(archive_, entry->second, 0, &status) != 0) return std::nullopt;
    zip_file_t* file = zip_fopen_index(archive_, entry->second, 0);
    if (!file) return std::nullopt;
    std::string content(status.size, '\0');
    const auto got = zip_fread(file, content.data(), content.size());
    zip_fclose(file);
    // An error (-1) or a short read gives nothing, rather than part of the content.
    if (got != zip_int64_t(content.size())) return std::nullopt;
    return content;
}

}  // namespace engine
