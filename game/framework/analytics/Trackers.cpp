#include "game/framework/ads/MediationAdsSdk.h"
#include "game/framework/analytics/AppAnalyticsTrack.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/analytics/TrackerSettings.h"
#include "game/persistence/config/ConfigAsset.h"

const TrackerSettings& TrackerSettings::Get() { return *ConfigAsset<TrackerSettings>("TrackerSettings"); }

/// Stands in the boot scene and starts what reports to the outside, once in a run.
class Trackers : public engine::Component {
    FIELDS(Trackers, engine::Component)

    void Awake() override {
        AttributionTrack::Init();
        AppAnalyticsTrack::Init();
        ProductAnalyticsTrack::OnInit();
        GDRPSetting::Init();
    }
};

REGISTER(Trackers)
