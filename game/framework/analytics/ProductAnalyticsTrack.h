#pragma once
#include <string>
#include <string_view>

#include "engine/core/Enum.h"
#include "engine/services/Analytics.h"

ENUM(Currency, int, Coin, Money, Diamond, Heart, Star, Flower, Dollars)

/// Tells the service that designers ask how the game is played.
class ProductAnalyticsTrack {
public:
    /// A design event. Parts of its id are joined by ":", like "Car1:Completed".
    static void IndependentEventRecord(std::string_view eventId, engine::AnalyticsFields fields = {});
    static void IndependentEventRecord(std::string_view eventId, float value);

    // A level: complete and fail carry the whole seconds since its start.
    static void ProgressStart(int level);
    static void ProgressComplete(int level);
    static void ProgressFail(int level);

    static void CurrencyIncrease(Currency currency, float amount, std::string_view reason, std::string_view detail);
    static void CurrencyDecrease(Currency currency, float amount, std::string_view reason, std::string_view detail);
    static void IAPTracking(float revenue, std::string_view productId, std::string_view receipt);
};
