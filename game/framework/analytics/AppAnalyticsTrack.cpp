#include "game/framework/analytics/AppAnalyticsTrack.h"

#include "engine/core/Application.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"

using namespace engine;

namespace {

void Send(std::string_view event, AnalyticsFields fields = {}) {
    Application::Current().services->appAnalytics->Send(event, std::move(fields));
}

}  // namespace

void AppAnalyticsTrack::OnIAPPurchasedSuccess(std::string_view pid, float revenue, std::string_view transaction) {
    Send("purchase", {{"source_platform", "Android"},
                      {"item_id", std::string(pid)},
                      {"value", revenue},
                      {"TransactionId", std::string(transaction)}});
}
void AppAnalyticsTrack::OnIAPPurchaseFailed(std::string_view) { Send("PurchaseFail"); }
void AppAnalyticsTrack::OnPurchaseSubscription(float revenue) { Send("PurchaseSubscription", {{"value", revenue}}); }
