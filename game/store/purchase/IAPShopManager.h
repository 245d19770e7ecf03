#pragma once
#include "game/framework/event/EventManager.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/tables/Tables.h"
#include "game/shared/singleton/Singleton.h"

/// The no-ads product was bought.
struct BuyNoAdsEventArgs : EventArgs<BuyNoAdsEventArgs> {};

/// Sells the rows of `TbIAPShop`, and keeps the no-ads flag.
class IAPShopManager : public Singleton<IAPShopManager> {
public:
    static constexpr int starterId = 1, weekId = 2, monthId = 3, battlePassId = 99, noAdsId = 100;

    /// At every login.
    void Init();
    void SaveData();

    const cfg::TbIAPShop& ConfigDic() const;
    /// The starter pack sells once, on whatever device the player bought it.
    bool CanBuyIAPItem(int id) const;
    /// Grants the row after its purchase. False, and nothing granted, when there is no such row or the starter pack
    /// comes twice.
    bool BuyIAPShopItemWithId(int id);
    /// The same as a seller answers it: with what was given, or none.
    std::optional<std::vector<Reward>> Grant(int id);
    /// Empty for an unknown row.
    std::vector<Reward> GetIAPShopItemReward(int index) const;

    bool HasNoAds() const { return model().isPurchasedNoAds; }
    /// False when the player had it already.
    bool BuyNoAds();
    void UnlockNoAds();

    /// The shop's part of the save model, which the shop manager keeps, too.
    static ShopModel& model();

private:
    void SellRows();
    std::optional<std::vector<Reward>> GrantNoAds();
};
