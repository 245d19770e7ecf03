#pragma once
#include "game/framework/event/EventManager.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/Pass.h"

struct ShopModel;

/// Something was bought or taken: whoever shows the shop's offers shows them anew.
struct ShopPanelRreshEventArgs : EventArgs<ShopPanelRreshEventArgs> {};

/// A gift that the shop gives five times a day: once for nothing, then for a video each.
class FreeGift {
public:
    static constexpr int perDay = 5;

    FreeGift(int32_t ShopModel::* taken, int64_t ShopModel::* lastTaken, const char* badge)
        : taken_(taken), lastTaken_(lastTaken), badge_(badge) {}

    bool IsFree() const { return Taken() == 0; }
    int Left() const { return perDay - Taken(); }
    /// Ticks until the next one; the second needs no wait.
    int64_t GetRemainTime() const;
    bool CanTake() const { return Left() > 0 && GetRemainTime() <= 0; }

    /// Sets its red dot; answers whether one can be taken.
    bool RefreshRedDot() const;
    /// Runs `grant` at once, or after a video, and counts it.
    void Take(std::function<void()> grant);

private:
    int Taken() const;  // today

    int32_t ShopModel::* taken_;
    int64_t ShopModel::* lastTaken_;
    const char* badge_;
};

/// The shop of the table `TbShop`: offers for money, the passes, and free gifts.
///
///     GameModule::ShopManager->BuyPassShopItem(IAPItemIndex::Week);  // once the store has taken the money
class ShopManager : public FrameworkModule {
    FIELDS(ShopManager, engine::Component)
public:
    static constexpr int limitedIds[] = {4, 5}, starterSaleId = 6, freeCoinsId = 19, freeBoxId = 20;

    FreeGift freeCoins, freeBox;

    ShopManager();

    /// At every login.
    void ShopInit();

    // --- rows that are bought ---
    const cfg::ShopItem* Row(int id) const;
    bool CanBuyIAPItem(int id) const;
    /// Ticks until the limited offers end; 0 while they rest.
    int64_t GetIAPLimitRemainTime() const;
    /// Grants the row after its purchase; false, and nothing granted, when it cannot be bought.
    bool BuyIAPShopItemWithId(int id);
    std::vector<Reward> GetIAPShopItemReward(int id) const;

    // --- passes ---
    bool CanBuyPassShopItem(IAPItemIndex id) const;
    /// Hands a pass to its feature after its purchase; false when it runs already.
    bool BuyPassShopItem(IAPItemIndex id);

    // --- free gifts; `shown` hears what was given ---
    void GetCoins(std::function<void(std::vector<Reward>)> shown);
    void GetBox(std::function<void(std::vector<Reward>)> shown);

    // --- red dots ---
    void RefreshRedDots();
    bool IsShowFreeRedDot();
    /// The player has looked at this offer: its dot stays away until the next period.
    void UnSetRedDot(IAPItemIndex id);
    void UnSetDiscountRedDot();

    int Priority() const override { return ModulePriority::Shop; }
    void OnInit() override;
    void Shutdown() override;
};
