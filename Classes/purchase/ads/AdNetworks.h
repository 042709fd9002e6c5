#pragma once

// The host's side of rewarded ads: the wrappers of two networks, and its own ad call. Each has the calls into the host, and then what the
// host calls back, which becomes an event of the AdController. The networks' ids are settings, and ship empty.

struct AdMobController {
    static void init();  ///< with "ads.first.unit"
    static void load();
    static void show();

    static void onAdLoaded();
    static void onAdStarted();
};

struct UnityAdsController {
    static void init();  ///< with "ads.second.game"
    static void load();
    static void show();

    static void onAdLoaded();
    static void onAdStarted();
};

struct HostAds {
    static void onAdLoaded();
    static void onAdStarted();
    static void onAdRewarded();
    static void onAdClosed();

    // These name no platform.
    static void onAnyAdCompleted();
    static void onNetworkAdClosed();
};
