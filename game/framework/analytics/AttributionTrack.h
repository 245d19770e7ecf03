#pragma once
#include <string_view>

#include "engine/services/Analytics.h"

namespace engine {
struct AdImpression;
}

/// Tells the service that knows which advertisement brought a player what that player became.
class AttributionTrack {
public:
    /// From here on it reports what ads bring in.
    static void Init();

    /// Sends an event by our own name for it. The service knows it by a token, from "config/AttributionTokens.json".
    static void Track(std::string_view event, engine::AnalyticsFields fields = {});

    static void IAPTrack(float revenue, std::string_view productId, std::string_view receipt,
                         std::string_view transactionId);
    static void IAPSubscriptionTrack() { Track("Subscription"); }
    static void TrackLevel5() { Track("Level5"); }
    static void TrackLevel15() { Track("Level15"); }
    static void TrackLevel30() { Track("Level30"); }
    static void TrackAdsRewardComplete() { Track("RewardedAdWatched"); }

private:
    static void AddListenerForImpression();
    static void RevenueEvent();
    static void RunCallback(const engine::AdImpression& adInfo);
    static void OnAdRevenuePaidEvent(const engine::AdImpression& adInfo);
    static void OnAdRevenuePaidEventSp(const engine::AdImpression& adInfo);
};
