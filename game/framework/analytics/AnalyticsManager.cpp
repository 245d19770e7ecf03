#include "game/framework/analytics/AnalyticsManager.h"

#include <charconv>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsInfoSetting.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/config/ABTestConfig.h"

using namespace engine;

REGISTER(AnalyticsManager)

namespace {

Services& Outside() { return *Application::Current().services; }

const char* NameOfNetwork() {
    switch (Outside().device->Reachability()) {
        case Network::None: return "NoInternet";
        case Network::Carrier: return "CellularData";
        case Network::Local: return "Wi-Fi";
    }
    return "";
}

const char* NameOfDevice() {
    switch (Outside().device->Kind()) {
        case DeviceKind::Phone: return "phone";
        case DeviceKind::Tablet: return "tablet";
        case DeviceKind::Computer: return "pc";
    }
    return "";
}

AnalyticsFields Session(const AnalyticsManager& manager) {
    return {{"game_id", ""},
            {"pack_name", manager.packName},
            {"gaid", ""},
            {"device_category", NameOfDevice()},
            {"client_time", Clock::ToUnix(Clock::UtcNow())}};
}

/// Sets `to` to the value of that key. One that is no number changes nothing and is reported.
template <class T, class Set> void Take(std::string_view key, Set&& to) {
    const std::string text = Outside().remoteValues->Get(key, "");
    if (text.empty()) return;
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc() && end == text.data() + text.size())
        to(value);
    else
        Log::Warning("The remote value {} is no number: {}", key, text);
}

}  // namespace

void AnalyticsManager::Awake() {
    startTime = Clock::ToUnix(Clock::UtcNow());
    Services& outside = Outside();
    outside.ads->revenuePaid.Add(this, &AnalyticsManager::OnAdRevenuePaid);
    outside.ads->happened.Add(this, &AnalyticsManager::OnAdHappened);
    outside.remoteValues->updated.Add(this, &AnalyticsManager::OnRemoteConfigsUpdate);
    outside.remoteValues->Fetch();

    AttributionTrack::Track("Start");
    outside.socialNetwork->Send("ActivateApp");
    ProductAnalyticsTrack::IndependentEventRecord(NameOfNetwork());
    ProductAnalyticsTrack::IndependentEventRecord("TimeStamp", {{"value", startTime}});
    if (!appKey.empty()) outside.sessionReports->Send("10001/101", Session(*this));
}

void AnalyticsManager::OnApplicationQuit() {
    if (appKey.empty()) return;
    AnalyticsFields fields = Session(*this);
    fields.emplace_back("allonline_time", Clock::ToUnix(Clock::UtcNow()) - startTime);
    Outside().sessionReports->Send("60001/601", std::move(fields));
}

// --- ads ---

void AnalyticsManager::OnAdRevenuePaid(const AdImpression& ad) {
    const char* formats[] = {"rewarded", "interstitial", "banner", "app-open"};
    AttributionTrack::Track("AdRevenue",
                            {{"revenue", ad.revenue}, {"currency", "USD"}, {"network", ad.network}, {"unit", ad.unit}});
    Outside().socialNetwork->Send("AdImpression", {{"value", ad.revenue}, {"currency", "USD"}});

    const AnalyticsFields fields{{"ad_source", ad.network},
                                 {"ad_unit_name", ad.unit},
                                 {"ad_format", formats[int(ad.format)]},
                                 {"value", ad.revenue},
                                 {"currency", "USD"}};
    Outside().appAnalytics->Send("ad_impression", fields);
    Outside().appAnalytics->Send("Ad_Impression_Revenue", fields);
    // Small amounts are reported together, as soon as they make a cent.
    Preferences& preferences = Application::Current().storage->preferences;
    float total = preferences.GetFloat("TotalAdRevenue") + float(ad.revenue);
    if (total >= 0.01f) {
        Outside().appAnalytics->Send("Total_Ads_Revenue_001", {{"value", ad.revenue}, {"currency", "USD"}});
        total = 0;
    }
    preferences.SetFloat("TotalAdRevenue", total);
}

void AnalyticsManager::OnAdHappened(AdFormat format, AdMoment moment) {
    if (format != AdFormat::Rewarded) return;
    const char* action = moment == AdMoment::Displayed       ? "show"
                         : moment == AdMoment::DisplayFailed ? "failed show"
                         : moment == AdMoment::Clicked       ? "clicked"
                                                             : nullptr;
    if (!action) return;
    const std::string placement = GameModule::Ads ? GameModule::Ads->LastRewardType() : "";
    Outside().productAnalytics->Send("ad", {{"action", action}, {"type", "rewarded video"}, {"placement", placement}});
}

// --- remote values ---

void AnalyticsManager::OnRemoteConfigsUpdate() {
    AdsInfoSetting& ads = AdsInfoSetting::Get();
    Take<float>("INTER_ADS", [&](float value) { ads.interstitialAdsCd = value; });
    Take<float>("FORCE_ADS", [&](float value) { ads.forceAdsCd = value; });
    Take<int>("START_LEVEL", [&](int value) { ads.startLevel = value; });

    const std::pair<const char*, RemoteSwitch<int>*> numbers[] = {
        {"ADD_MOVES", &ABTestConfig::AddMovesFreeCont},      {"LIVES_COUNTDOWN", &ABTestConfig::LivesCountdown},
        {"FREECOINS_CD", &ABTestConfig::FreeCoinsCountdown}, {"APPOPEN_TYPE", &ABTestConfig::AppopenType},
        {"ADS_CONFIG", &ABTestConfig::AdsConfigType},        {"NEWBIE_TYPE", &ABTestConfig::NewbieType},
        {"FORCE_UPDATE", &RemoteConfig::ForceUpdateType},    {"IAP_SWITCH", &ABTestConfig::IAPSwitch},
        {"ADSCONFIG_V25", &ABTestConfig::AdsConfigV25},      {"ADSCONFIG_V26", &ABTestConfig::AdsConfigV26},
        {"CARINDEXGROUP", &ABTestConfig::CarIndexGroup},     {"ABCONFIG_V27", &ABTestConfig::ABTestConfigV27}};
    for (const auto& [key, target] : numbers) Take<int>(key, [&](int value) { *target = value; });
    Take<int>("SHOW_COIN_ICON", [](int value) { ABTestConfig::IsShowAdsCoinIcon = value > 0; });
    Take<int>("NETWORK_PLAY", [](int value) { ABTestConfig::CanNoNetworkPlay = value > 0; });
    if (ABTestConfig::NewbieType == 3) ads.startLevel = 10;
}
