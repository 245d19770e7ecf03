#include "game/framework/analytics/AttributionTrack.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/services/Services.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

struct AttributionTokens : Asset {
    FIELDS(AttributionTokens, Record, tokens)
    std::map<std::string, std::string> tokens;
};

}  // namespace

void AttributionTrack::Track(std::string_view event, AnalyticsFields fields) {
    const auto& tokens = ConfigAsset<AttributionTokens>("AttributionTokens")->tokens;
    const auto token = tokens.find(std::string(event));
    Application::Current().services->attribution->Send(
        token == tokens.end() || token->second.empty() ? event : token->second, std::move(fields));
}

void AttributionTrack::IAPTrack(float revenue, std::string_view productId, std::string_view receipt, std::string_view) {
    Track("Purchase", {{"revenue", revenue},
                       {"currency", "USD"},
                       {"productId", std::string(productId)},
                       {"purchaseToken", std::string(receipt)},
                       {"IAP", std::string(productId)},
                       {"Receipt", std::string(receipt)}});
}
