#pragma once
#include "engine/core/Fields.h"

/// How the game is known to the advertising service. Designers fill it in "config/AdsSetting/AdsSetting.json".
struct AdsInfoSetting : engine::Asset {
    FIELDS(AdsInfoSetting, engine::Record, sdkKey, bannerId, interstitialId, rewardId, appOpenId, interstitialAdsCd,
           forceAdsCd, needAppOpenAdsProtection, startLevel, topBanner)
    std::string sdkKey;
    std::string bannerId, interstitialId, rewardId, appOpenId;
    float interstitialAdsCd = 30, forceAdsCd = 60;  // seconds between two ads
    bool needAppOpenAdsProtection = false;
    int startLevel = 0;
    bool topBanner = false;

    static AdsInfoSetting& Get();
};
