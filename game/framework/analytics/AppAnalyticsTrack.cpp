#include "game/framework/analytics/AppAnalyticsTrack.h"

#include "engine/core/Application.h"
#include "engine/services/Ads.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/TrackerSettings.h"

using namespace engine;

namespace {

void Send(std::string_view event, AnalyticsFields fields = {}) {
    Application::Current().services->appAnalytics->Send(event, std::move(fields));
}

Preferences& Stored() { return Application::Current().storage->preferences; }

PerRun<float> totalAdRevenue;  // dollars that do not make a cent yet
}  // namespace

void AppAnalyticsTrack::Init() {
    totalAdRevenue = Stored().GetFloat("TotalAdRevenue");
    InitializeAdRevenue();
}

void AppAnalyticsTrack::InitializeAdRevenue() {
    Application::Current().services->ads->revenuePaid.Add(&OnAdRevenuePaidEvent);
}

void AppAnalyticsTrack::OnAdRevenuePaidEvent(const AdImpression& adInfo) {
    const char* formats[] = {"rewarded", "interstitial", "banner", "app-open"};
    const AnalyticsFields fields{{"ad_platform", TrackerSettings::Get().adPlatform},
                                 {"ad_source", adInfo.network},
                                 {"ad_unit_name", adInfo.unit},
                                 {"ad_format", formats[int(adInfo.format)]},
                                 {"value", adInfo.revenue},
                                 {"currency", "USD"}};
    Send("ad_impression", fields);
    Send("Ad_Impression_Revenue", fields);

    if ((*totalAdRevenue += float(adInfo.revenue)) >= 0.01f) {
        Send("Total_Ads_Revenue_001", {{"value", adInfo.revenue}, {"currency", "USD"}});
        totalAdRevenue = 0;
    }
    Stored().SetFloat("TotalAdRevenue", *totalAdRevenue);
}

void AppAnalyticsTrack::OnIAPPurchasedSuccess(std::string_view pid, float revenue, std::string_view transaction) {
    Send("purchase", {{"source_platform", "Android"},
                      {"item_id", std::string(pid)},
                      {"value", revenue},
                      {"TransactionId", std::string(transaction)}});
}
void AppAnalyticsTrack::OnIAPPurchaseFailed(std::string_view) { Send("PurchaseFail"); }
void AppAnalyticsTrack::OnPurchaseSubscription(float revenue) { Send("PurchaseSubscription", {{"value", revenue}}); }
