#pragma once

#include <string>
#include <string_view>

#include "engine/core/Enum.h"
#include "engine/services/Analytics.h"

// The service knows these by their members' names.
ENUM(Currency, int, Coin, Money, Diamond, Heart, Star, Flower, Dollars)
ENUM(GameItem, int, Item001, Item002, Item003, Item004, Item005, Item006, Item007, Item008, Item009, Item010, Item011)
ENUM(Reason, int, DailyReward, LevelPassReward, LevelPassRewardDouble, VideoReward, TaskReward, LevelUpReward,
     InGameReward, LuckyWheelReward, BuildingOutput, TreasureReward, Upgrade = 100, StorePurchase, SpecialLevelCost,
     BuyItem, Unlock, Use)

/// Tells the service that designers ask how the game is played.
class ProductAnalyticsTrack {
public:
    using Text = std::string_view;

    /// Why something came or went: the game says it in words, and never by a `Reason`.
    struct Why {
        Why(const std::convertible_to<Text> auto& words) : text(words) {}
        Why(Reason reason) : text(ReasonEnumToString(reason)) {}
        Text text;
    };

    /// Starts the service, asks for the values from afar, and reports the start and from then on the ads.
    static void OnInit();
    static void WebCondition();
    static void TimeStamp();

    /// A design event. Several texts are joined by ":" to its id, like "Car1:Completed"; a value may follow them.
    static void IndependentEventRecord(Text eventId, engine::AnalyticsFields fields = {});
    static void IndependentEventRecord(Text eventId, float value);
    template <class... More> static void IndependentEventRecord(Text first, Text second, const More&... more) {
        IndependentEventRecord(Text(std::string(first).append(":").append(second)), more...);
    }

    // A level: complete and fail carry the whole seconds since its start.
    static void ProgressStart(int level);
    static void ProgressComplete(int level);
    static void ProgressFail(int level);

    static void CurrencyIncrease(Currency currency, float amount, Why reason, Text detail);
    static void CurrencyDecrease(Currency currency, float amount, Why reason, Text detail);

    static Text CurrencyEnumToString(Currency currency) { return engine::NameOf(currency); }

    static void IAPTracking(float revenue, Text productId, Text receipt);

    // --- the game itself calls none of these ---
    static void ItemIncrease(GameItem item, float amount, Why reason, Text detail);
    static void ItemDecrease(GameItem item, float amount, Why reason, Text detail);
    static Text ReasonEnumToString(Reason reason) { return engine::NameOf(reason); }
    static Text ItemEnumToString(GameItem item) { return engine::NameOf(item); }

private:
    static void TrackAdsCallback();
};
