#include "scenes/download/CDNController.h"

#include "app/DeviceInfo.h"
#include "app/FinderLocaleManager.h"
#include "app/GameApplication.h"
#include "engine/audio/Audio.h"
#include "engine/core/JsonText.h"
#include "engine/graphics/Pictures.h"
#include "engine/host/Host.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/scene/Timing.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Font.h"
#include "net/V2SM.h"
#include "ui/Request.h"

using namespace engine;

namespace {

constexpr int kContentVersionCommand = 10013;
constexpr double kSecondsBeforeRestart = 2;  // so that the player can read the notice
constexpr std::string_view kUnknownVersion = "TEST_VERSION_0";

/// The string tables and the fonts.
void allowDownloadedTexts(bool allowed)
{
    FinderLocaleManager::getInstance()->setIsJsonFile(allowed);
    LanguageManager::getInstance()->setIsFontFile(allowed);
}

/// Anything that the screens have read so far may have been replaced.
void forgetOldFiles()
{
    Pictures::clear();
    Textures::forgetFiles();
    Fonts::clear();
    LayoutLoader::forgetFiles();
    SkeletonLibrary::dropUnused();
    Audio::dropCache();
    GameApplication::startScripts();
}

/// Only the phone can load another native library.
void restartApp()
{
    Preferences::flushToDisk();
    Host::call(Host::Activity, "restartApp");
}

}  // namespace

void CDNController::setContainer(Node* container)
{
    removeObjects();
    *this = {};
    container_ = container;
}

void CDNController::createObjects()
{
    removeObjects();
    if (!container_) return;
    for (const auto kind : {CDNObject::Kind::Resources, CDNObject::Kind::Native}) {
        CDNObject* object = CDNObject::create(kind);
        container_->addChild(object);
        objects_[object->getPack()] = object;
    }
}

void CDNController::removeObjects()
{
    if (checker_) std::exchange(checker_, {})->remove();
    for (const auto& [pack, object] : std::exchange(objects_, {})) {
        if (object) object->remove();
    }
}

void CDNController::initVersionMap()
{
    createObjects();
    for (const auto& [pack, object] : objects_) object->setLocalVersion(kUnknownVersion);
    removeObjects();
}

void CDNController::start()
{
    if (!container_ || (status_.step != DownloadStatus::Idle && status_.step != DownloadStatus::Failed)) return;
    createObjects();
    status_ = {};
    setStep(DownloadStatus::Checking);
    discardStale() ? askServer() : fail(DownloadFault::Storage);
}

bool CDNController::discardStale()
{
    for (const auto& [pack, object] : objects_) {
        if (object->getLocalVersion()) continue;
        if (object->hasFiles()) noteChange(*object.get());
        if (!object->discard()) return false;
    }
    return true;
}

void CDNController::noteChange(const CDNObject& object)
{
    if (object.isNative()) {
        needsRestart_ = true;
    } else {
        hasNewFiles_ = true;
        allowDownloadedTexts(false);
    }
}

void CDNController::askServer()
{
    isAnswered_ = false;
    const auto answered = [this](int) {
        if (!isAnswered_) fail(DownloadFault::Network);
    };
    V2SM::getInstance()->sendCommand(kContentVersionCommand, json::object({{"DeviceId", DeviceInfo::getUUID()}}),
                                     ui::always(ifAlive(container_.get(), answered)));
}

void CDNController::handle10013(const json::Value& data)
{
    versionInfo_ = json::getText(data, "res");
    if (!container_ || status_.step != DownloadStatus::Checking || std::exchange(isAnswered_, true)) return;
    if (versionInfo_.empty()) return finish();  // nothing has ever been published

    CDNVersionChecker::Versions installed;
    for (const auto& [pack, object] : objects_) installed[pack] = object->getLocalVersion().value_or(0);
    checker_ = CDNVersionChecker::create();
    container_->addChild(checker_.get());
    checker_->start(versionInfo_, installed, std::bind_front(&CDNController::checked, this));
}

void CDNController::checked(DownloadFault fault, std::vector<PackVersion> missing)
{
    if (fault != DownloadFault::None) return fail(fault);
    missing_ = std::move(missing);
    status_.packs = int(missing_.size());
    for (const PackVersion& archive : missing_) status_.total += archive.size;
    installNext();
}

void CDNController::installNext()
{
    if (status_.pack == status_.packs) return finish();
    const PackVersion& archive = missing_[std::size_t(status_.pack++)];
    CDNObject* object = objects_.at(archive.pack).get();
    setStep(DownloadStatus::Downloading);

    object->getDownloads()->onProgress = [this, before = status_.received](std::int64_t received) {
        status_.received = before + received;
        onChange();
    };
    object->getDownloads()->onArrived = [this] { setStep(DownloadStatus::Installing); };
    object->install(archive, [this, object](DownloadFault fault) {
        if (fault != DownloadFault::None) return fail(fault);
        noteChange(*object);
        installNext();
    });
}

void CDNController::finish()
{
    removeObjects();
    Files::removeFolder(DownloadManager::workFolder());
    if (hasNewFiles_) forgetOldFiles();
    allowDownloadedTexts(true);
    if (!needsRestart_) return setStep(DownloadStatus::Done);

    setStep(DownloadStatus::Restarting);
    after(kSecondsBeforeRestart, ifAlive(container_.get(), restartApp));
}

void CDNController::fail(DownloadFault fault)
{
    status_.fault = fault;
    setStep(DownloadStatus::Failed);
}

void CDNController::setStep(DownloadStatus::Step step)
{
    status_.step = step;
    onChange();
}
