/*
 * Resolves names to files in an ordered list of folders, reads them whole, and writes below a
 * single writable folder. Places holds the shared state: the setters take its lock exclusively,
 * while find() and changeable() share it. A search in find() tries one folder prefix after the
 * other and skips those whose listing lacks the name; reading then continues in the package or on
 * the disk. Each change first goes through changeable(), which turns a name into a full path or
 * refuses it.
 */
#include "engine/storage/Files.h"

#include "engine/core/Log.h"
#include "engine/core/TextCodes.h"
#include "engine/storage/Listings.h"
#include "engine/storage/Package.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <mutex>
#include <shared_mutex>

namespace engine {

namespace {

namespace fs = std::filesystem;

// Read by all threads, and only changed at startup and with the language. Never destroyed.
struct Places {
    std::shared_mutex mutex;
    std::string root;
    int rootFolder = -1;  // kept open, so that its path needn't be resolved for each search path
    std::string writable;
    std::vector<std::string> searchPaths;
    std::vector<std::string> folders{""};  // the search paths as prefixes, absolute or below the root; last the root itself
    std::unique_ptr<Package> package;      // if the root is one
    Listings listings;                     // of the folders, if it isn't

    // For a package the listings get an empty root, which leaves them unused.
    void list() { listings.read(package ? "" : root, folders); }
};

Places& places()
{
    static auto* places = new Places;
    return *places;
}

// The result of a search; an empty path means that nothing was found. The status only has a
// meaning for a file on the disk, since none is taken for one in a package.
struct Found {
    std::string path;
    struct stat status{};
    bool packaged = false;

    explicit operator bool() const { return !path.empty(); }
};

bool isAbsolute(std::string_view path) { return path.starts_with('/'); }

bool isFile(const std::string& path, struct stat& status) { return stat(path.c_str(), &status) == 0 && S_ISREG(status.st_mode); }

// The path has to begin with the root, which is cut off for the search from the open folder: with
// the root "/a/", "/a/ui/x.png" is looked up as "ui/x.png". Without an open folder the full path
// is used.
bool isAsset(const Places& p, const std::string& path, struct stat& status)
{
    if (p.rootFolder < 0) return isFile(path, status);
    return fstatat(p.rootFolder, path.c_str() + p.root.size(), &status, 0) == 0 && S_ISREG(status.st_mode);
}

/// The file to which a name currently refers.
Found find(std::string_view name)
{
    Found found;
    if (name.empty()) return found;
    if (isAbsolute(name)) {
        found.path = name;
        if (!isFile(found.path, found.status)) found.path.clear();
        return found;
    }

    auto& p = places();
    const std::shared_lock lock(p.mutex);
    // Asked once for the whole search, because it can take a system call.
    const bool isListed = p.listings.areCurrent();
    for (std::size_t i = 0; i < p.folders.size(); ++i) {
        // The listings have the same order as the folders, so one index serves both. The root
        // itself, which comes last, has no listing and is therefore never skipped.
        if (isListed && p.listings.lacks(i, name)) continue;
        const std::string& folder = p.folders[i];
        // An absolute search path refers to the disk even if the root is a package.
        found.packaged = p.package && !isAbsolute(folder);
        const bool belowRoot = !p.package && !isAbsolute(folder);
        // With the root "/a/", the folder "hd/" and the name "x.png", this gives "/a/hd/x.png" on
        // the disk, but "hd/x.png" in a package.
        found.path.assign(belowRoot ? p.root : "").append(folder).append(name);
        const bool isThere = found.packaged ? p.package->contains(found.path)
                             : belowRoot    ? isAsset(p, found.path, found.status)
                                            : isFile(found.path, found.status);
        if (isThere) return found;
    }
    return {};
}

bool readAll(const std::string& path, char* to, std::size_t size)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    std::size_t done = 0;
    // A read may deliver less than was asked for. If the file ends early or an error occurs, done
    // stays below size and the result is false.
    while (done < size) {
        const ssize_t got = read(file, to + done, size - done);
        if (got <= 0) break;
        done += std::size_t(got);
    }
    close(file);
    return done == size;
}

template <class Content>
Content readInto(std::string_view name)
{
    const Found found = find(name);
    if (!found) return {};
    if (found.packaged) {
        const auto content = places().package->read(found.path);
        return content ? Content(content->begin(), content->end()) : Content();
    }
    // The size is the one that find() saw. If the file has become shorter since then, the result
    // is empty rather than a part of it.
    Content content(std::size_t(found.status.st_size), 0);
    if (!readAll(found.path, reinterpret_cast<char*>(content.data()), content.size())) return {};
    return content;
}

std::string withSlash(std::string path)
{
    if (!path.empty() && !path.ends_with('/')) path += '/';
    return path;
}

/// The full path if it may be changed, otherwise nothing. Only files below the writable path may be.
std::string changeable(std::string_view name)
{
    auto& p = places();
    const std::shared_lock lock(p.mutex);
    // A zero would end the path early for the system, though not for the comparison below.
    if (!p.writable.empty() && name.find('\0') == std::string_view::npos) {
        // Steps such as ".." are resolved before the comparison: below "/w/", "a/../b" becomes
        // "/w/b" and is accepted, but "../b" becomes "/b" and is refused. An absolute name
        // replaces the writable path when they are joined, so it is accepted only if it lies below
        // that path itself.
        std::string path = (fs::path(p.writable) / name).lexically_normal().string();
        if (path.starts_with(p.writable)) return path;
    }
    log::warn("not below the writable path: %s", name);
    return {};
}

bool writeAll(const std::string& path, std::string_view content)
{
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    while (!content.empty()) {
        const ssize_t put = ::write(file, content.data(), content.size());
        if (put < 0) break;
        // The system may take only a part of the content, so the loop goes on with the rest.
        content.remove_prefix(std::size_t(put));
    }
    // The content has to reach the disk before the caller renames the file; otherwise the final
    // name could refer to incomplete content after a power failure.
    const bool whole = content.empty() && fsync(file) == 0;
    return close(file) == 0 && whole;
}

}  // namespace

void Files::setAssetRoot(std::string_view folder)
{
    auto& p = places();
    const std::unique_lock lock(p.mutex);
    std::error_code error;
    p.package = fs::is_regular_file(folder, error) ? Package::open(std::string(folder)) : nullptr;
    // A package keeps its path as it is, while a folder gets the final slash on which joining and
    // cutting off the root rely.
    p.root = p.package ? std::string(folder) : withSlash(std::string(folder));
    if (p.rootFolder >= 0) close(p.rootFolder);
    // For a package this fails, because O_DIRECTORY refuses a plain file, and rootFolder becomes
    // −1.
    p.rootFolder = open(p.root.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    p.list();
}

const std::string& Files::getAssetRoot() { return places().root; }

void Files::setWritablePath(std::string_view folder)
{
    auto& p = places();
    const std::unique_lock lock(p.mutex);
    // This has to be the form that changeable() produces, absolute, normalized and with a final
    // slash, or its comparison would fail. An empty folder turns off all changes.
    p.writable = folder.empty() ? "" : withSlash(fs::absolute(folder).lexically_normal().string());
}

const std::string& Files::writablePath() { return places().writable; }

void Files::setSearchPaths(std::vector<std::string> paths)
{
    auto& p = places();
    const std::unique_lock lock(p.mutex);
    p.folders.clear();
    for (const std::string& path : paths) p.folders.push_back(withSlash(path));
    p.folders.push_back("");
    p.searchPaths = std::move(paths);
    // The listings belong to the folders by index, so they must be read again whenever the list
    // changes.
    p.list();
}

const std::vector<std::string>& Files::getSearchPaths() { return places().searchPaths; }

bool Files::exists(std::string_view name) { return bool(find(name)); }

std::string Files::path(std::string_view name)
{
    const Found found = find(name);
    return found.packaged ? "" : found.path;
}

// Mixes the path, size, inode and modification time without reading the content. Stamps are only
// sure to be comparable within one run, because std::hash promises no more.
std::uint64_t Files::stamp(std::string_view name)
{
    const Found found = find(name);
    if (!found) return 0;
    std::uint64_t stamp = std::hash<std::string>()(found.path);
    const auto& status = found.status;
    for (const auto part : {std::uint64_t(status.st_size), std::uint64_t(status.st_ino), std::uint64_t(status.st_mtim.tv_sec),
                            std::uint64_t(status.st_mtim.tv_nsec)}) {
        stamp = (stamp ^ part) * 0x9E3779B97F4A7C15u;
        // The multiplication carries differences only to higher bits; this brings them back to the
        // lower ones.
        stamp ^= stamp >> 29;
    }
    // 0 is kept for a missing file.
    return stamp ? stamp : 1;
}

std::string Files::readAsset(std::string_view name)
{
    const auto& p = places();
    if (p.package) return p.package->read(std::string(name)).value_or("");
    // An absolute name makes find() go straight to the file, past the search paths.
    return readText(fs::absolute(p.root + std::string(name)).string());
}

std::string Files::readText(std::string_view name) { return readInto<std::string>(name); }
std::vector<std::uint8_t> Files::readBytes(std::string_view name) { return readInto<std::vector<std::uint8_t>>(name); }

bool Files::write(std::string_view name, std::string_view content)
{
    const std::string path = changeable(name);
    // A name that ends in a slash, or an empty one, which leads to the writable path itself, can't
    // be a file.
    if (path.empty() || path.ends_with('/')) return false;
    std::error_code error;
    fs::create_directories(fs::path(path).parent_path(), error);
    // The new content is written next to the target, so on the same disk, where a rename replaces
    // the old file in one step. Until then the old content stays untouched.
    const std::string beside = path + ".new";
    if (writeAll(beside, content) && rename(beside.c_str(), path.c_str()) == 0) return true;
    log::warn("could not write %s", path);
    unlink(beside.c_str());
    return false;
}

bool Files::write(std::string_view name, const std::vector<std::uint8_t>& content)
{
    return write(name, std::string_view(reinterpret_cast<const char*>(content.data()), content.size()));
}

bool Files::makeFolder(std::string_view name)
{
    const std::string path = changeable(name);
    std::error_code error;
    if (!path.empty()) fs::create_directories(path, error);
    // The folder's existence decides, because create_directories() also returns false for one that
    // was already there.
    return !path.empty() && fs::is_directory(path, error);
}

bool Files::remove(std::string_view name)
{
    const std::string path = changeable(name);
    // A file that is already gone counts as removed, and so does one whose parent is missing or
    // isn't a folder.
    return !path.empty() && (unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR);
}

bool Files::removeFolder(std::string_view name)
{
    const std::string path = changeable(name);
    // Names such as "" and "a/.." lead to the writable path itself, which must not be deleted.
    if (path.empty() || path == writablePath()) return false;
    std::error_code error;
    fs::remove_all(path, error);
    // A folder that doesn't exist is no error, so the result is true for it.
    return !error;
}

std::string sha256(std::string_view bytes)
{
    unsigned char digest[32];
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_sha256(), nullptr);
    return hexadecimal(digest, sizeof digest);
}

}  // namespace engine
