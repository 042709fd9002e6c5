#pragma once

#include "app/GameController.h"
#include "engine/scene/Timing.h"
#include "foundation/DelegateList.h"
#include "foundation/Singleton.h"
#include "purchase/ads/AdvertiseData.h"
#include "ui/Request.h"

#include <map>
#include <optional>
#include <vector>

/// Is told when the ads of its platform become ready or busy.
class onReadyDelegate : public Delegate {
public:
    virtual void isReady(bool ready) = 0;
    virtual int getAdPlatform() const = 0;

protected:
    ~onReadyDelegate() = default;
};

/// Rewarded ads for every feature. This build plays no video: an ad starts, completes and closes at once, and pays a moment later.
class AdController : public Singleton<AdController> {
public:
    using Ad = DB::Struct::AdvertiseData;
    using Watched = engine::Callback<void(int rewardType)>;  ///< 0: no reward

    // Events sent by the host's wrappers, or by the controller in their place; the first two carry the platform.
    static constexpr std::string_view kLoadEvent = "ad.load", kStartEvent = "ad.start", kCompleteEvent = "ad.complete",
                                      kRewardEvent = "ad.reward", kCloseEvent = "ad.close";

    AdController() { init(); }

    /// The view is reported to the server before `done` is called; the feature itself has to request the reward.
    /// If another ad is running, `done` gets 0 at once.
    void showAd(int platform, int rewardType, Watched done);
    bool isReady(int platform, bool strict) const;  ///< if not strict, any platform will do
    bool isAdvertiseSkip() const;                   ///< the player has the pass that replaces ads
    int getCurRewardType() const { return rewardType_; }

    void addAdData(Ad* ad);
    Ad* getAdDataByID(int id) const { return find(&Ad::Id, id); }
    Ad* getAdDataByType(int adType) const { return find(&Ad::AdvType, adType); }
    static void updateAdvertiseTime(Ad* ad);
    bool noteView(int adType);  ///< a purchase was paid for with this ad; false if it is unknown

    void addDelegate(onReadyDelegate* delegate);
    void removeDelegate(onReadyDelegate* delegate) { delegates_.remove(delegate); }
    void changeAdState(int platform, bool ready);

    // Called by the host.
    void initAd(int platform);
    void loadAd(int platform);
    static void showFyberAds();

    void init();
    void dailyReset();  ///< whenever the table releases its records; a running ad ends without a callback

private:
    Ad* find(int Ad::* member, int value) const;
    void addEventListener();
    void started(int platform);
    void completed(int platform);
    void closed();
    void rewardAdvertise();
    void restoreMusic();
    void sendAdvertiseLog(int rewardType) const;

    std::vector<Ad*> ads_;
    std::map<int, bool> isPlatformReady_;
    DelegateList<onReadyDelegate> delegates_;
    std::vector<engine::Subscription> listeners_;

    // The running ad.
    int platform_ = AdPlatform::None;
    int rewardType_ = AdType::None;
    Watched done_;
    bool soundMuted_ = false;
    PlayHold hold_;
    std::optional<ui::Wait> wait_;
    engine::Timer rewardTimer_;
};
