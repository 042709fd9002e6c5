#pragma once

// The host's side of rewarded ads: the wrappers of two networks, and the host's own ad call. Each has the calls into the host, followed by
// the host's callbacks, which become events of the AdController. The networks' ids are settings, which are empty by default.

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

    // Their events don't say which network it was.
    static void onAnyAdCompleted();
    static void onNetworkAdClosed();
};
