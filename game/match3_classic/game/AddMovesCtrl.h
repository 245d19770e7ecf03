#pragma once
#include "engine/core/Component.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/shared/match3/ChipType.h"

struct PlayerInfoModel;

namespace QzMatch3 {

class StageState;

/// What going on after the last move costs and brings: config/BuyMovesPricesConfig.json.
struct BuyMovesPricesConfig : engine::Asset {
    struct OfferConfig {
        struct PowerupDefinition {
            FIELDS(PowerupDefinition, engine::Record, powerupType, count)
            ChipType powerupType = ChipType::Bomb;
            int count = 1;
        };
        FIELDS(OfferConfig, engine::Record, movesCount, price, powerups)
        int movesCount = 0;
        SingleCurrencyPrice price;
        std::vector<PowerupDefinition> powerups;
    };
    FIELDS(BuyMovesPricesConfig, engine::Record, offers, offersGroup1, offersGroup2, offersV29, discountOffersV29)
    std::vector<OfferConfig> offers, offersGroup1, offersGroup2;  // of earlier price lists; nobody is offered these
    std::vector<OfferConfig> offersV29, discountOffersV29;

    static const BuyMovesPricesConfig& instance();
    /// After so many were bought; the last one again and again.
    const OfferConfig& GetOffer(int index) const;
    const OfferConfig& GetOffer(const StageState& stageState) const;
};

/// How often a board may still go on after its last move. Setting a count uses up one of these times, and one of the
/// day's cheaper offers.
class AddMovesCtrl {
public:
    bool CanAddMoves() const { return addMovesCount > 0; }
    int AdsRetryCount() const;  // the free videos that are left of the day's
    void SetAdsRetryCount(int count);
    int CoinRetryCount() const { return coinRetryCount; }
    void SetCoinRetryCount(int count);

private:
    void UseOne();
    int addMovesCount = 2, coinRetryCount = 2;
};

/// Gives the day's free videos back at noon and at midnight, and its cheaper offers at midnight.
class RefreshManager : public engine::Component {
    FIELDS(RefreshManager, engine::Component)
public:
    static constexpr int maxAdsRetriveCount = 2, maxRetryDiscountCount = 2;

    static PlayerInfoModel& model();  // full, for a player who has none yet
    static void RefreshData();
    static int64_t NextRefill();

    void Awake() override { GetObject().KeepAcrossScenes(); }
    void Begin() override;
    void OnDisable() override;

private:
    void OnCloudSaveLoaded() { RefreshData(); }
};

}  // namespace QzMatch3
