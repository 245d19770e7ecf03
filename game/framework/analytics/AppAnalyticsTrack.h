#pragma once
#include <string_view>

namespace engine {
struct AdImpression;
}

/// Tells the service that watches revenue and crashes.
class AppAnalyticsTrack {
public:
    /// From here on it reports what ads bring in.
    static void Init();

    static void OnIAPPurchasedSuccess(std::string_view pid, float revenue, std::string_view transaction);
    static void OnIAPPurchaseFailed(std::string_view reason);
    static void OnPurchaseSubscription(float revenue);

private:
    static void InitializeAdRevenue();
    static void OnAdRevenuePaidEvent(const engine::AdImpression& adInfo);
};
