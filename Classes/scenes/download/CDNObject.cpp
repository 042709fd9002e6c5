#include "scenes/download/CDNObject.h"

#include "engine/core/Format.h"
#include "engine/host/Host.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"
#include "engine/storage/PropertyList.h"
#include "net/QXServerManager.h"

#include <filesystem>

using namespace engine;

namespace {

std::string packOf(CDNObject::Kind kind) { return kind == CDNObject::Kind::Native ? "libs/" + Host::abi() : "Resources"; }

std::string recordPath() { return Files::writablePath() + "version.plist"; }

/// The packs up to this version are part of the app.
int shippedVersion() { return Config::getInt("cdn.shipped.version"); }

/// Downloaded files hide the shipped ones, so they must go when the store brings a newer app.
std::string release() { return format("%s/%d", QXServerManager::getInstance()->getGameVersion(), shippedVersion()); }

std::string textOf(const ValueMap& map, std::string_view key)
{
    const Value* value = find(map, key);
    return value ? value->asText() : std::string();
}

}  // namespace

bool CDNObject::init(Kind kind)
{
    kind_ = kind;
    downloads_ = DownloadManager::create();
    return true;
}

void CDNObject::recover()
{
    for (const Kind kind : {Kind::Resources, Kind::Native}) Pack::recover(packOf(kind));
}

std::string CDNObject::getPack() const { return packOf(kind_); }

std::string CDNObject::folder() const { return Files::writablePath() + getPack(); }

std::optional<int> CDNObject::getLocalVersion() const
{
    if (!Files::exists(recordPath())) return shippedVersion();
    const ValueMap records = PropertyList::read(recordPath());
    const Value* record = find(records, getPack());
    if (!record) return records.empty() || hasFiles() ? std::nullopt : std::optional(shippedVersion());

    const std::string version = textOf(record->getMap(), "version");
    if (textOf(record->getMap(), "release") != release() || version != toText(toInt(version))) return {};
    return toInt(version);
}

bool CDNObject::setLocalVersion(std::string_view version)
{
    ValueMap records = PropertyList::read(recordPath());
    records[getPack()] = ValueMap{{"version", version}, {"release", release()}};
    return PropertyList::write(recordPath(), records);
}

bool CDNObject::hasFiles() const
{
    std::error_code error;
    return !std::filesystem::is_empty(folder(), error) && !error;
}

bool CDNObject::discard() { return Files::removeFolder(folder()) && setLocalVersion(toText(shippedVersion())); }

void CDNObject::install(const PackVersion& archive, Callback<void(DownloadFault)> done)
{
    downloads_->onEnd = ifAlive(this, [this, version = archive.version, done](DownloadFault fault) {
        const bool isLost = fault == DownloadFault::None && !setLocalVersion(toText(version));
        done(isLost ? DownloadFault::Storage : fault);
    });
    downloads_->install(archive, folder());
}

void CDNObject::onExit()
{
    downloads_->onProgress = nullptr;
    downloads_->onArrived = nullptr;
    downloads_->onEnd = nullptr;
}
