// Native methods of the Java class Probe.
#include "account/AuthController.h"
#include "app/AlertView.h"
#include "app/DeviceInfo.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Events.h"
#include "engine/storage/Preferences.h"
#include "jni/JniHost.h"
#include "purchase/IAPController.h"
#include "purchase/IAPConverter.h"
#include "purchase/ads/AdController.h"
#include "purchase/ads/AdNetworks.h"

#include <thread>

using namespace engine;
using jni::fromJava, jni::toJava;

namespace {

// Gathers log lines, alert buttons and store events in the order they come. It grows until forget
// empties it, so a test that wants a fresh text calls forget first.
std::string heard;
Subscription listening;
std::vector<Subscription> storeListeners;

}  // namespace

extern "C" {

/// From now on, each tick runs a frame, however soon it comes, and the game doesn't wait for a sound device to open.
JNIEXPORT void Java_brask_host_Probe_hurry(JNIEnv*, jclass)
{
    // The clock starts at the real time, but from here on it moves only when driven.
    Clock::driveByHand(Clock::unixTime());
    Audio::useSilence(true);
}

JNIEXPORT jint Java_brask_host_Probe_frames(JNIEnv*, jclass) { return jint(Director::getStats().frames); }

/// Saves something, like the running game.
JNIEXPORT void Java_brask_host_Probe_save(JNIEnv*, jclass)
{
    // Adding one to the stored number makes each call store a different value than the last.
    Preferences::setInt("probe", Preferences::getInt("probe") + 1);
    Preferences::flush();
}

JNIEXPORT void Java_brask_host_Probe_readLog(JNIEnv*, jclass)
{
    log::capture([](log::Level, const std::string& line) { heard += line + "\n"; });
}

JNIEXPORT void Java_brask_host_Probe_missReload(JNIEnv*, jclass) { Host::call(Host::Review, "reload"); }

JNIEXPORT void Java_brask_host_Probe_forget(JNIEnv*, jclass)
{
    // Capturing ends before the text is emptied, so that no later log line lands in it.
    log::capture(nullptr);
    heard.clear();
}

JNIEXPORT jstring Java_brask_host_Probe_askDevice(JNIEnv* java, jclass)
{
    std::string fromThread;
    // Asks for the name on a thread that C++ has started, not Java. The join ends that thread
    // before fromThread is read, which also keeps the captured reference valid.
    std::thread([&] { fromThread = DeviceInfo::getDeviceName(); }).join();
    return toJava(java, format("%s|%s|%s|%s|%d|%d|%d|%s", fromThread, DeviceInfo::getDeviceModel(), DeviceInfo::getGraphice(),
                               DeviceInfo::getCurrencyLanguageCode(), DeviceInfo::getFreeDiskSpace(), DeviceInfo::getDeviceMemory(),
                               DeviceInfo::getTotalDiskSpace(), Host::text(Host::Review, "onReview")));
}

JNIEXPORT void Java_brask_host_Probe_showAlert(JNIEnv*, jclass)
{
    // Remembers the thread that shows the alert. A button reported on that thread adds its number
    // to the text, and one reported on another thread adds "?".
    listening = Events::listen("AlertViewNotification", [game = std::this_thread::get_id()](const Payload& button) {
        heard += std::this_thread::get_id() == game ? toText(button.number()) : "?";
    });
    auto* alert = AlertView::create();
    // The dragon lies outside Unicode's basic plane: it takes four bytes in UTF-8, and two units
    // in a Java string.
    alert->setTitle("용사 🐉");
    // The two bytes begin a four-byte UTF-8 character, but "!" follows, so the message is not
    // valid UTF-8.
    alert->setMessage("cut \xF0\x9F!");
    alert->setNegative("No");
    alert->setPositive("OK");
    alert->setNeutral("Later");
    alert->show();
}

JNIEXPORT jstring Java_brask_host_Probe_heard(JNIEnv* java, jclass) { return toJava(java, heard); }

JNIEXPORT void Java_brask_host_Probe_logIn(JNIEnv*, jclass) { AuthController::logIn(); }

JNIEXPORT jstring Java_brask_host_Probe_identity(JNIEnv* java, jclass)
{
    const auto* auth = AuthController::getInstance();
    return toJava(java, format("%s|%s|%s|%d", auth->getSDKUid(), auth->getSDKToken(), auth->getAppId(), auth->getAuthType()));
}

JNIEXPORT void Java_brask_host_Probe_callStore(JNIEnv*, jclass)
{
    // The listeners must be in place before the calls below, or early events would go unheard.
    // Each call of this method adds another set to storeListeners.
    for (const char* event : {"IAP_PURCHASE_FAIL", "IAP_PURCHASE_CANCEL", "ad.load", "ad.start", "ad.complete", "ad.reward", "ad.close"}) {
        storeListeners.push_back(Events::listen(event, [event, game = std::this_thread::get_id()](const Payload& platform) {
            // A number 2 with "ad.load" adds "ad.load:2 ". The pointer in event stays valid
            // because it points to a string literal.
            heard += std::this_thread::get_id() == game ? format("%s:%d ", event, platform.number()) : "?";
        }));
    }
    IAPConverter::pay("{}");
    IAPConverter::purchaseSync();
    IAPConverter::completeRestore("gems");
    UnityAdsController::init();
    UnityAdsController::load();
    UnityAdsController::show();
    AdMobController::init();
    AdMobController::load();
    AdMobController::show();
    AdController::showFyberAds();
    IAPConverter::load();
    IAPConverter::addProductItemID("gems");
    IAPConverter::itemBuy("gems", 499, 7);
}

JNIEXPORT jstring Java_brask_host_Probe_product(JNIEnv* java, jclass)
{
    const auto* product = IAPController::getInstance()->getProductData("gems");
    // An unknown product gives an empty text. The price has two decimals, so 4.9 becomes "4.90".
    return toJava(java, product ? format("%s|%.2f|%s", product->description, product->originPrice, product->currencyCode) : "");
}

JNIEXPORT void Java_brask_host_Probe_publish(JNIEnv* java, jclass, jstring text) { Host::publish(fromJava(java, text)); }
}
