#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/services/Ads.h"

/// Stands in the boot scene: reports the session and what ads bring in, and takes over the values that are set from
/// afar.
class AnalyticsManager : public engine::Component {
    FIELDS(AnalyticsManager, engine::Component, appId, appKey, appSecret, packName)

    // The game's account at the service that counts sessions; without one nothing is reported there.
    int64_t appId = 0;
    std::string appKey, appSecret, packName;

    void Awake() override;
    void OnApplicationQuit() override;

private:
    void OnAdRevenuePaid(const engine::AdImpression& ad);
    void OnAdHappened(engine::AdFormat format, engine::AdMoment moment);
    void OnRemoteConfigsUpdate();

    int64_t startTime = 0;  // Unix seconds
};
