#pragma once
#include "game/framework/event/EventManager.h"
#include "game/framework/ui/UIType.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/shop/FreeGift.h"

/// What the shop sells as a pass: its row there, too.
ENUM(IAPItemIndex, int, BattlePass = 1, Week, Month)

/// Something was bought or taken: whoever shows the shop's offers shows them anew.
struct ShopPanelRreshEventArgs : EventArgs<ShopPanelRreshEventArgs> {};

/// The places of the shop in the tree of red dots.
struct ShopDots {
    static constexpr const char* passTab = "Root/Shop/ShopPassTab";
    static constexpr const char* iapTab = "Root/Shop/ShopIAPTab";
    static constexpr const char* iaaTab = "Root/Shop/ShopIAATab";
    static constexpr const char* passCard = "Root/Shop/ShopPassTab/PassCard";
    static constexpr const char* weekCard = "Root/Shop/ShopPassTab/WeekCard";
    static constexpr const char* monthCard = "Root/Shop/ShopPassTab/MonthCard";
    static constexpr const char* coinCard = "Root/Shop/ShopIAATab/CoinCard";
    static constexpr const char* boxCard = "Root/Shop/ShopIAATab/BoxCard";
};

/// The shop of the table `TbShop`: offers for money, the passes, and free gifts.
class ShopManager : public FrameworkModule {
    FIELDS(ShopManager, engine::Component)
public:
    static constexpr int starterSaleId = 6, freeCoinsId = 19, freeBoxId = 20;
    static constexpr int MaxCoinGetTimes = 5, MaxBoxGetTimes = 5;
    int CoinRefreshMinutes = 30, BoxRefreshMinutes = 30;

    /// At every login.
    void ShopInit();
    void SaveData();
    const cfg::TbShop& ConfigDic() const;

    // --- free gifts ---
    struct CardState {
        bool isFree;  // the next one takes no video
        int left;     // today
    };
    /// Looks at what a new day brings again: free gifts, the calendar, the wheel's turns.
    void RefreshIAA();
    CardState GetCoinCardState() const { return {coins_.Taken() == 0, GetCoinTimes()}; }
    CardState GetBoxCardState() const { return {box_.Taken() == 0, GetBoxTimes()}; }
    int GetCoinTimes() const { return coins_.Left(); }
    int GetBoxTimes() const { return box_.Left(); }
    int64_t GetCoinRemainTime() const { return coins_.RemainTime(CoinRefreshMinutes); }
    int64_t GetBoxRemainTime() const { return box_.RemainTime(BoxRefreshMinutes); }
    bool CanGetBox() const { return box_.CanTake(BoxRefreshMinutes); }
    /// What the next claim brings; the last one's amount when there is none.
    int NextCoins() const;
    /// The callback runs when they are paid. Answers their amount at once, or -1 when none are left today.
    int GetCoins(std::function<void()> callback);
    /// Draws the reward id of a box; -1 for none.
    int GetBoxRewardList() const;
    void GetBox(int rewardId, std::function<void()> callback);
    std::vector<Reward> GetBoxReward(int rewardId) const;

    // --- rows that are bought ---
    bool CanBuyIAPItem(int id) const;
    bool CanPurchaseIAPLimitTimeItem() const { return GetIAPLimitRemainTime() > 0; }
    /// Ticks until the limited offers end; 0 while they rest.
    int64_t GetIAPLimitRemainTime() const;
    /// Grants the row after its purchase; false, and nothing granted, when the player has it already.
    bool BuyIAPShopItemWithId(int id);
    std::vector<Reward> GetIAPShopItemReward(int id) const;

    // --- passes ---
    bool CanBuyPassShopItem(IAPItemIndex id) const;
    int64_t GetPassRemainTime(IAPItemIndex id) const;
    /// Hands a pass to its feature after its purchase; false when it cannot begin now.
    bool BuyPassShopItem(IAPItemIndex id);
    /// Where the player finds what it brings.
    static UIType PanelOf(IAPItemIndex id);
    /// Makes that the grant of a product.
    void SellPass(const std::string& productId, IAPItemIndex id);

    // --- red dots: a check lights its dot and answers it; an offer's stays away from UnSet… to its next period ---
    void CheckRedDots();
    bool IsShowDiscountRedDot();
    bool IsShowWeekRedDot();
    bool IsShowMonthRedDot();
    bool IsShowBattepassRedDot();
    bool IsShowFreeRedDot();
    bool IsShowFreeCoinRedDot();
    bool IsShowFreeBoxRedDot();
    void UnSetWeekRedDot();
    void UnSetMonthRedDot();
    void UnSetBattepassRedDot();

    int Priority() const override { return ModulePriority::Shop; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { SaveData(); }

    // --- the game itself calls none of these ---
    bool IsUnlock() const;
    void UnSetDiscountRedDot();

private:
    void SaveAndTell();

    int64_t today_ = 0;  // 0 before the login
    FreeGift coins_{&ShopModel::coinGotTimes, &ShopModel::lastCoinGetTicks, MaxCoinGetTimes};
    FreeGift box_{&ShopModel::boxGotTimes, &ShopModel::lastBoxGetTicks, MaxBoxGetTimes};
};
