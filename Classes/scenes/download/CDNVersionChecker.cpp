#include "scenes/download/CDNVersionChecker.h"

#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"
#include "engine/storage/PropertyList.h"
#include "net/QXServerManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::string_view kIndex = "version.plist.zip";
constexpr std::string_view kVersionFile = "version.plist";
constexpr std::string_view kSignature = "version.plist.sig";
constexpr std::int64_t kLargestFile = 64 << 10;  // of those three, also when unpacked

std::string local(std::string_view name) { return DownloadManager::workFolder() + "check/" + std::string(name); }

const Value& member(const ValueMap& map, std::string_view key)
{
    static const Value none;
    const Value* value = find(map, key);
    return value ? *value : none;
}

std::string archiveName(const std::string& pack) { return pack.substr(0, pack.find('/')) + ".zip"; }

}  // namespace

void CDNVersionChecker::start(const std::string& mark, Versions installed, Done done)
{
    base_ = QXServerManager::getInstance()->getGameURL() + "/kelm/cdn";
    query_ = "?v=" + urlEncode(mark);
    installed_ = std::move(installed);
    done_ = std::move(done);
    Files::removeFolder(local(""));
    fetch(base_, kIndex, [this] { unpackIndex(); });
}

void CDNVersionChecker::fetch(const std::string& folder, std::string_view name, Callback<void()> arrived)
{
    download_ = Download::start(format("%s/%s%s", folder, name, query_), local(name));
    download_->onProgress = [this](std::int64_t received, std::int64_t) {
        if (received > kLargestFile) finish(DownloadFault::Damaged);
    };
    download_->onEnd = [this, name, arrived](Download::Result result) {
        if (result == Download::Result::Done) return arrived();
        const bool lacksSignature = name == kSignature && result == Download::Result::Status;
        finish(lacksSignature ? DownloadFault::Unsigned : DownloadManager::faultOf(result));
    };
}

void CDNVersionChecker::unpackIndex()
{
    const auto unpacked = [this](Pack::Result result) {
        if (result == Pack::Result::Installed) return readIndex();
        finish(result == Pack::Result::Refused ? DownloadFault::Damaged : DownloadFault::Storage);
    };
    Pack::install(local(kIndex), local(""), ifAlive(this, unpacked), kLargestFile);
}

void CDNVersionChecker::readIndex()
{
    const ValueMap newest = PropertyList::read(local(kVersionFile));
    if (newest.empty()) return finish(DownloadFault::Damaged);
    for (const auto& [pack, version] : installed_) toDescribe_[pack] = member(newest, pack).asInt();
    describeNext();
}

void CDNVersionChecker::describeNext()
{
    const auto next = std::ranges::find_if(toDescribe_, [this](const auto& each) { return each.second > installed_[each.first]; });
    if (next == toDescribe_.end()) return finish(DownloadFault::None);

    const auto read = [this, pack = next->first, version = next->second] { readVersionFile(pack, version); };
    const std::string folder = folderOf(next->first, next->second);
    fetch(folder, kVersionFile, [this, folder, read] { fetch(folder, kSignature, read); });
}

void CDNVersionChecker::readVersionFile(const std::string& pack, int version)
{
    const bool isSigned = Pack::isSigned(local(kVersionFile), Files::readText(local(kSignature)), Config::getText("cdn.public.key"));
    const ValueMap file = isSigned ? PropertyList::read(local(kVersionFile)) : ValueMap();
    if (member(file, "pack").asText() != pack || member(file, "version").asInt() != version) {
        log::warn("version %d of %s is not signed with the game's key", version, pack);
        return finish(DownloadFault::Unsigned);
    }

    const int previous = member(file, "previous").asInt();
    if (previous >= version) return finish(DownloadFault::Damaged);
    missing_.push_back({.pack = pack,
                        .version = version,
                        .address = folderOf(pack, version) + "/" + archiveName(pack),
                        .size = toInt64(member(file, "size").asText()),
                        .checksum = member(file, "sha256").asText()});
    toDescribe_[pack] = previous;
    describeNext();
}

std::string CDNVersionChecker::folderOf(const std::string& pack, int version) const { return format("%s/%d/%s", base_, version, pack); }

void CDNVersionChecker::finish(DownloadFault fault)
{
    download_.reset();
    std::ranges::stable_sort(missing_, {}, &PackVersion::version);
    done_(fault, std::move(missing_));
}
