#pragma once

#include "engine/core/Fields.h"

/// How the game is known to the advertising service. Designers fill it in "config/AdsSetting/AdsSetting.json".
struct AdsInfoSetting : engine::Asset {
    FIELDS(AdsInfoSetting, engine::Record, sdkKey, appKey, bannerId, interstitialId, rewardId, appOpenId,
           interstitialAdsCd, forceAdsCd, needAppOpenAdsProtection, startLevel, topBanner)

    std::string sdkKey, appKey;
    std::string bannerId, interstitialId, rewardId, appOpenId;
    float interstitialAdsCd = 30, forceAdsCd = 60;  // seconds between two ads
    bool needAppOpenAdsProtection = false;          // no app-open ads once a scene was loaded
    int startLevel = 0;                             // passed stages before the first interstitial
    bool topBanner = false;
};

class AdsInfoBase {
public:
    /// None while it cannot be loaded.
    static engine::Ref<AdsInfoSetting> Setting();

    // --- the game itself calls none of these ---
    static void SetSetting(engine::Ref<AdsInfoSetting> setting);
};
