#pragma once

#include "engine/core/Application.h"
#include "game/framework/ads/AdsInfoSetting.h"
#include "game/framework/ads/IAdsSDK.h"
#include "game/framework/event/EventManager.h"

/// The video was watched to its end.
struct AdsRewardEventArgs : EventArgs<AdsRewardEventArgs> {};

/// What all back ends share: who is to be rewarded, how often an interstitial may come, and the values set from afar.
class AdsSDKBase : public engine::Managed, public IAdsSDK {
public:
    void OnInit(std::function<void()> initializationCallback) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override { UpdateInterCd(elapseSeconds); }
    void IAPSetting(bool value) final { IAP = value; }
    void ShowAppOpen(bool forceShow) override {}
    void ShowBanner(bool show) override {}
    void ShowReward(AdsRewardType type, std::function<void()> callback) override;
    /// Only decides: `showInter` tells whether one may come now.
    void ShowInterstitial() override;
    void OnPause(bool pauseStatus) override {}

    void LoadAdsSetting() { AdsInfo = AdsInfoBase::Setting(); }
    void UpdateInterCd(float time) { _interstitialAdsCd += time; }
    /// The member's name of the last reward that a video was shown for.
    static const std::string& GetRewardType() { return *_savedLastRewardType; }
    void MyOnRemoteConfigsUpdateFunction();

protected:
    void MyRewardEvent(AdsRewardEventArgs&);

    engine::Ref<AdsInfoSetting> AdsInfo;
    bool IAP = false;
    bool showInter = false;

private:
    inline static engine::PerRun<std::string> _savedLastRewardType;
    std::function<void()> _rewardCallBack;
    float _interstitialAdsCd = 0;  // game seconds since the last video or interstitial began
};
