/*
 * Turns what happens in the game into events for the product analytics service. The public methods
 * choose names and fields, and the helpers at the top build the events, which leave through Send.
 * OnInit reports the network and the time at once, but listens to the ads only after their service
 * has started successfully. From then on ad moments are looked up in a table, while ad income goes
 * to the social network instead. Level reports share one stored time, from which their scores are
 * counted.
 */
#include "game/framework/analytics/ProductAnalyticsTrack.h"

#include "engine/core/Application.h"
#include "engine/services/Ads.h"
#include "engine/services/Device.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsSDKBase.h"
#include "game/framework/analytics/TrackerSettings.h"

using namespace engine;

namespace {

void Send(std::string_view event, AnalyticsFields fields) {
    Application::Current().services->productAnalytics->Send(event, std::move(fields));
}

// The flow alone tells a gain ("source") from a loss ("sink"): the amount is passed on as given,
// with no sign added.
void Resource(const char* flow, std::string_view what, float amount, std::string_view reason, std::string_view detail) {
    Send("resource", {{"flow", flow},
                      {"currency", std::string(what)},
                      {"amount", amount},
                      {"itemType", std::string(reason)},
                      {"itemId", std::string(detail)}});
}

/// Sends how a level ended, and begins to count anew.
void Progress(const char* status, int level) {
    // PlaytimeGA holds the time of the last report, whatever its status. A start at 100 and a fail
    // at 142.7 give a score of 42; a complete at 150 with no new start counts from the fail and
    // gives 7.
    Preferences& preferences = Application::Current().storage->preferences;
    const double now = Time::RealNow();
    AnalyticsFields fields{{"status", status}, {"id", "Level_" + std::to_string(level)}};
    // The string_view makes this compare the text; two char pointers would be compared by address.
    // A stored time later than now gives a score of 0, not a negative one.
    if (status != std::string_view("start"))
        fields.emplace_back("score", int64_t(std::max(0.0, now - preferences.GetFloat("PlaytimeGA"))));
    Send("progression", std::move(fields));
    // Has to follow the score above, which still needs the old time.
    preferences.SetFloat("PlaytimeGA", float(now));
}

struct AdEvent {
    AdFormat format;
    AdMoment moment;
    const char *action, *type;
    const char* placement;  // null: what the video was asked for
};

// Pairs of format and moment that are not listed go unreported, such as a click on an app-open ad.
// App-open ads share the type "interstitial" and are told apart by their placement. Each pair
// stands here once; a second row for it would send a second event, as ReportAd does not stop at
// the first match.
constexpr AdEvent adEvents[] = {
    {AdFormat::AppOpen, AdMoment::Displayed, "show", "interstitial", "OpenApp"},
    {AdFormat::AppOpen, AdMoment::LoadFailed, "failed show", "interstitial", "OpenApp"},
    {AdFormat::Banner, AdMoment::Loaded, "show", "banner", "Banner"},
    {AdFormat::Banner, AdMoment::LoadFailed, "failed show", "banner", "Banner"},
    {AdFormat::Banner, AdMoment::Clicked, "clicked", "banner", "Banner"},
    {AdFormat::Rewarded, AdMoment::Clicked, "clicked", "rewarded video", nullptr},
    {AdFormat::Rewarded, AdMoment::DisplayFailed, "failed show", "rewarded video", nullptr},
    {AdFormat::Rewarded, AdMoment::Displayed, "show", "rewarded video", nullptr},
    {AdFormat::Interstitial, AdMoment::Displayed, "show", "interstitial", "Interstitial"},
    {AdFormat::Interstitial, AdMoment::Clicked, "clicked", "interstitial", "Interstitial"},
    {AdFormat::Interstitial, AdMoment::DisplayFailed, "failed show", "interstitial", "Interstitial"},
};

void ReportAd(AdFormat format, AdMoment moment) {
    for (const AdEvent& event : adEvents) {
        if (event.format != format || event.moment != moment) continue;
        // A null placement is filled in now, with the reward type as it stands when the ad event
        // arrives.
        Send("ad", {{"action", event.action},
                    {"type", event.type},
                    {"sdk", TrackerSettings::Get().SdkName},
                    {"placement", event.placement ? event.placement : AdsSDKBase::GetRewardType()}});
    }
}

Services& Outside() { return *Application::Current().services; }
}  // namespace

void ProductAnalyticsTrack::OnInit() {
    Outside().remoteValues->Fetch();
    WebCondition();
    TimeStamp();
    // If the ads fail to start, neither their moments nor their income are listened to.
    Outside().ads->initialized.Add([](bool success) {
        if (success) TrackAdsCallback();
    });
}

void ProductAnalyticsTrack::WebCondition() {
    switch (Outside().device->Reachability()) {
        case Network::None: return IndependentEventRecord("NoInternet");
        case Network::Carrier: return IndependentEventRecord("CellularData");
        case Network::Local: return IndependentEventRecord("Wi-Fi");
    }
}

void ProductAnalyticsTrack::TimeStamp() { Send("TimeStamp", {{"value", Clock::ToUnix(Clock::UtcNow())}}); }

void ProductAnalyticsTrack::TrackAdsCallback() {
    Outside().ads->happened.Add(&ReportAd);
    Outside().ads->revenuePaid.Add([](const AdImpression& ad) {
        Outside().socialNetwork->Send("AdImpression", {{"value", ad.revenue}, {"currency", "USD"}});
    });
}

// The id may point into a string that the joining template made only for this call, so it must not
// be kept after returning. "Car1", "Completed" and 3.0f reach the overload below as
// "Car1:Completed" with the value 3.
void ProductAnalyticsTrack::IndependentEventRecord(std::string_view eventId, AnalyticsFields fields) {
    Send(eventId, std::move(fields));
}
void ProductAnalyticsTrack::IndependentEventRecord(std::string_view eventId, float value) {
    Send(eventId, {{"value", value}});
}

void ProductAnalyticsTrack::ProgressStart(int level) { Progress("start", level); }
void ProductAnalyticsTrack::ProgressComplete(int level) { Progress("complete", level); }
void ProductAnalyticsTrack::ProgressFail(int level) { Progress("fail", level); }

void ProductAnalyticsTrack::CurrencyIncrease(Currency currency, float amount, Why reason, Text detail) {
    Resource("source", CurrencyEnumToString(currency), amount, reason.text, detail);
}

void ProductAnalyticsTrack::CurrencyDecrease(Currency currency, float amount, Why reason, Text detail) {
    Resource("sink", CurrencyEnumToString(currency), amount, reason.text, detail);
}

// Items use the same event as currencies, so an item's name lands in the "currency" field: Item003
// goes out as "Item003".
void ProductAnalyticsTrack::ItemIncrease(GameItem item, float amount, Why reason, Text detail) {
    Resource("source", ItemEnumToString(item), amount, reason.text, detail);
}

void ProductAnalyticsTrack::ItemDecrease(GameItem item, float amount, Why reason, Text detail) {
    Resource("sink", ItemEnumToString(item), amount, reason.text, detail);
}

void ProductAnalyticsTrack::IAPTracking(float revenue, std::string_view productId, std::string_view receipt) {
    const std::string id(productId);
    // The amount is in whole cents. Rounding to thousandths first absorbs the float's error: 4.99
    // becomes 4990, then 499. A leftover fraction of a cent is cut, so 0.999 gives 99.
    Send("business", {{"currency", "USD"},
                      {"amount", int64_t(std::round(revenue * 1000) / 10)},
                      {"itemType", id},
                      {"itemId", id},
                      {"cartType", id},
                      {"receipt", std::string(receipt)},
                      {"signature", TrackerSettings::Get().signature}});
}
