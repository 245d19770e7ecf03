#include "game/framework/analytics/ProductAnalyticsTrack.h"

#include "engine/core/Application.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"

using namespace engine;

namespace {

void Send(std::string_view event, AnalyticsFields fields) {
    Application::Current().services->productAnalytics->Send(event, std::move(fields));
}

void Resource(const char* flow, Currency currency, float amount, std::string_view reason, std::string_view detail) {
    Send("resource", {{"flow", flow},
                      {"currency", std::string(NameOf(currency))},
                      {"amount", amount},
                      {"itemType", std::string(reason)},
                      {"itemId", std::string(detail)}});
}

/// Sends how a level ended, and begins to count anew.
void Progress(const char* status, int level) {
    Preferences& preferences = Application::Current().storage->preferences;
    const double now = Time::RealNow();
    AnalyticsFields fields{{"status", status}, {"id", "Level_" + std::to_string(level)}};
    if (status != std::string_view("start"))
        fields.emplace_back("score", int64_t(std::max(0.0, now - preferences.GetFloat("PlaytimeGA"))));
    Send("progression", std::move(fields));
    preferences.SetFloat("PlaytimeGA", float(now));
}

}  // namespace

void ProductAnalyticsTrack::IndependentEventRecord(std::string_view eventId, AnalyticsFields fields) {
    Send(eventId, std::move(fields));
}
void ProductAnalyticsTrack::IndependentEventRecord(std::string_view eventId, float value) {
    Send(eventId, {{"value", value}});
}

void ProductAnalyticsTrack::ProgressStart(int level) { Progress("start", level); }
void ProductAnalyticsTrack::ProgressComplete(int level) { Progress("complete", level); }
void ProductAnalyticsTrack::ProgressFail(int level) { Progress("fail", level); }

void ProductAnalyticsTrack::CurrencyIncrease(Currency currency, float amount, std::string_view reason,
                                             std::string_view detail) {
    Resource("source", currency, amount, reason, detail);
}
void ProductAnalyticsTrack::CurrencyDecrease(Currency currency, float amount, std::string_view reason,
                                             std::string_view detail) {
    Resource("sink", currency, amount, reason, detail);
}

void ProductAnalyticsTrack::IAPTracking(float revenue, std::string_view productId, std::string_view receipt) {
    const std::string id(productId);
    Send("business", {{"currency", "USD"},
                      {"amount", int64_t(std::round(revenue * 1000) / 10)},
                      {"itemType", id},
                      {"itemId", id},
                      {"cartType", id},
                      {"receipt", std::string(receipt)}});
}
