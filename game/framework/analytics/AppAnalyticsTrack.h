#pragma once
#include <string_view>

/// Tells the service that watches revenue and crashes.
class AppAnalyticsTrack {
public:
    static void OnIAPPurchasedSuccess(std::string_view pid, float revenue, std::string_view transaction);
    static void OnIAPPurchaseFailed(std::string_view reason);
    static void OnPurchaseSubscription(float revenue);
};
