#include "game/framework/ads/AdsSDKBase.h"

#include <charconv>

#include "engine/services/RemoteValues.h"
#include "engine/services/Services.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

namespace {
RemoteValues& FromAfar() { return *Application::Current().services->remoteValues; }

/// The number of that key. A key that is absent answers none; so does one that is no number, which is reported.
template <class T> std::optional<T> Remote(std::string_view key) {
    const std::string text = FromAfar().Get(key, "");
    if (text.empty()) return {};
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc() && end == text.data() + text.size()) return value;
    Log::Warning("The remote value {} is no number: {}", key, text);
    return {};
}

template <class T> void Take(std::string_view key, RemoteSwitch<T>& target) {
    if (const auto value = Remote<int>(key)) target = std::is_same_v<T, bool> ? *value > 0 : *value;
}
}  // namespace

void AdsSDKBase::OnInit(std::function<void()>) {
    LoadAdsSetting();
    FromAfar().updated.Add(this, &AdsSDKBase::MyOnRemoteConfigsUpdateFunction);
    MyOnRemoteConfigsUpdateFunction();  // they may have been quicker than the launch
}

void AdsSDKBase::ShowReward(AdsRewardType type, std::function<void()> callback) {
    _interstitialAdsCd = 0;
    _savedLastRewardType = std::string(NameOf(type));
    _rewardCallBack = std::move(callback);
    GameModule::Event->Subscribe(this, &AdsSDKBase::MyRewardEvent);
}

void AdsSDKBase::MyRewardEvent(AdsRewardEventArgs&) {
    if (const auto callback = _rewardCallBack) callback();  // a copy: it may ask for the next video
}

void AdsSDKBase::ShowInterstitial() {
    showInter = AdsInfo && Match3StagesDB::instance()->passedStages() >= AdsInfo->startLevel &&
                _interstitialAdsCd >= AdsInfo->interstitialAdsCd;
    if (showInter) _interstitialAdsCd = 0;
}

void AdsSDKBase::MyOnRemoteConfigsUpdateFunction() {
    if (AdsInfo) {
        AdsInfo->interstitialAdsCd = Remote<float>("INTER_ADS").value_or(std::trunc(AdsInfo->interstitialAdsCd));
        AdsInfo->forceAdsCd = Remote<float>("FORCE_ADS").value_or(std::trunc(AdsInfo->forceAdsCd));
        AdsInfo->startLevel = Remote<int>("START_LEVEL").value_or(AdsInfo->startLevel);
    }
    Take("ADD_MOVES", ABTestConfig::AddMovesFreeCont);
    Take("LIVES_COUNTDOWN", ABTestConfig::LivesCountdown);
    Take("SHOW_COIN_ICON", ABTestConfig::IsShowAdsCoinIcon);
    Take("FREECOINS_CD", ABTestConfig::FreeCoinsCountdown);
    Take("NETWORK_PLAY", ABTestConfig::CanNoNetworkPlay);
    Take("APPOPEN_TYPE", ABTestConfig::AppopenType);
    Take("ADS_CONFIG", ABTestConfig::AdsConfigType);
    Take("NEWBIE_TYPE", ABTestConfig::NewbieType);
    if (AdsInfo && ABTestConfig::NewbieType == 3) AdsInfo->startLevel = 10;
    Take("FORCE_UPDATE", RemoteConfig::ForceUpdateType);
    Take("IAP_SWITCH", ABTestConfig::IAPSwitch);
    Take("ADSCONFIG_V25", ABTestConfig::AdsConfigV25);
    Take("ADSCONFIG_V26", ABTestConfig::AdsConfigV26);
    Take("CARINDEXGROUP", ABTestConfig::CarIndexGroup);
    Take("ABCONFIG_V27", ABTestConfig::ABTestConfigV27);
}
