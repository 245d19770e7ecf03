#include "game/framework/ads/MediationAdsSdk.h"

#include "engine/core/Application.h"
#include "engine/services/Services.h"
#include "game/framework/ads/AdsInfoSetting.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

Ads& TheAds() { return *Application::Current().services->ads; }

}  // namespace

AdsInfoSetting& AdsInfoSetting::Get() { return *ConfigAsset<AdsInfoSetting>("AdsSetting/AdsSetting"); }

void MediationAdsSdk::OnInit(std::function<void()> ready) {
    TheAds().happened.Add(this, &MediationAdsSdk::OnHappened);
    if (TheAds().IsInitialized()) {
        reloadTime = 0;
        return ready();
    }
    TheAds().initialized.Add(this, [this, ready = std::move(ready)](bool success) mutable {
        if (success) reloadTime = 0;
        if (auto once = std::exchange(ready, nullptr)) once();
    });
    TheAds().Initialize(AdsInfoSetting::Get().sdkKey, {.given = true});
}

void MediationAdsSdk::OnUpdate(float realElapseSeconds) {
    if (reloadTime < 0) return;
    reloadTime -= realElapseSeconds;
    if (reloadTime <= 0) Load();
}

void MediationAdsSdk::Load() {
    reloadTime = -1;
    TheAds().Load(AdFormat::Rewarded, AdsInfoSetting::Get().rewardId);
}

bool MediationAdsSdk::HasReward() const { return TheAds().IsReady(AdFormat::Rewarded); }

void MediationAdsSdk::ShowReward(std::function<void()> callback) {
    if (!HasReward()) return;
    rewardCallback = std::move(callback);
    TheAds().Show(AdFormat::Rewarded);
}

void MediationAdsSdk::OnHappened(AdFormat format, AdMoment moment) {
    if (format != AdFormat::Rewarded) return;
    switch (moment) {
        case AdMoment::Loaded: retryAttempt = 0; break;
        case AdMoment::LoadFailed: reloadTime = float(1 << std::min(6, ++retryAttempt)); break;
        case AdMoment::RewardEarned:
            if (const auto callback = rewardCallback) callback();
            AttributionTrack::TrackAdsRewardComplete();
            break;
        case AdMoment::Closed:
        case AdMoment::DisplayFailed:
            rewardCallback = nullptr;
            Load();
            break;
        default: break;
    }
}
