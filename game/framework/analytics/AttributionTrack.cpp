/*
 * Passes purchases, milestones and ad income on to the attribution service. Init hangs three
 * listeners on the ad service's revenue event, so the application's services have to exist before
 * it runs. Two of the listeners go through Track, which swaps our event name for the service's
 * token, while RunCallback sends its fields directly. A paid banner therefore yields two reports
 * and a paid rewarded video three.
 */
#include "game/framework/analytics/AttributionTrack.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/services/Ads.h"
#include "engine/services/Services.h"
#include "game/framework/analytics/TrackerSettings.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

struct AttributionTokens : Asset {
    FIELDS(AttributionTokens, Record, tokens)
    std::map<std::string, std::string> tokens;
};

// Returns a reference, so that listeners are added to the ad service's own event and not to a
// copy.
Event<const AdImpression&>& RevenuePaid() { return Application::Current().services->ads->revenuePaid; }
}  // namespace

void AttributionTrack::Init() {
    AddListenerForImpression();
    RevenueEvent();
}

void AttributionTrack::AddListenerForImpression() { RevenuePaid().Add(&RunCallback); }

void AttributionTrack::RevenueEvent() {
    RevenuePaid().Add(&OnAdRevenuePaidEvent);
    RevenuePaid().Add(&OnAdRevenuePaidEventSp);
}

void AttributionTrack::RunCallback(const AdImpression& adInfo) {
    Application::Current().services->attribution->Send("AdRevenue", {{"source", TrackerSettings::Get().adRevenueSource},
                                                                     {"revenue", adInfo.revenue},
                                                                     {"currency", "USD"},
                                                                     {"network", adInfo.network},
                                                                     {"unit", adInfo.unit},
                                                                     {"placement", adInfo.placement}});
}

void AttributionTrack::OnAdRevenuePaidEvent(const AdImpression&) { Track("AdRevenuePaid"); }

void AttributionTrack::OnAdRevenuePaidEventSp(const AdImpression& adInfo) {
    if (adInfo.format == AdFormat::Rewarded || adInfo.format == AdFormat::Interstitial) Track("AdRevenuePaidSp");
}

void AttributionTrack::Track(std::string_view event, AnalyticsFields fields) {
    const auto& tokens = ConfigAsset<AttributionTokens>("AttributionTokens")->tokens;
    const auto token = tokens.find(std::string(event));
    // An event with no token, or with an empty one, is still sent, under our own name for it.
    Application::Current().services->attribution->Send(
        token == tokens.end() || token->second.empty() ? event : token->second, std::move(fields));
}

// The product id and the receipt each go out under two field names. They are copied into strings
// because the parameters are only views.
void AttributionTrack::IAPTrack(float revenue, std::string_view productId, std::string_view receipt, std::string_view) {
    Track("Purchase", {{"revenue", revenue},
                       {"currency", "USD"},
                       {"productId", std::string(productId)},
                       {"purchaseToken", std::string(receipt)},
                       {"IAP", std::string(productId)},
                       {"Receipt", std::string(receipt)}});
}
