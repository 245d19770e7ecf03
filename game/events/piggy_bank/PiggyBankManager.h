#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/shared/singleton/Singleton.h"
#include "game/shared/timing/TimeSpan.h"

/// "config/PiggyBankConfig.json".
struct PiggyBankConfig : engine::Asset {
    FIELDS(PiggyBankConfig, engine::Record, unlockLevel, eventDuration, totalCoinAmount, maxCoins, originalPrice,
           discountPercent)
    int unlockLevel = UnlockLevels::Table().piggyBank;
    int eventDuration = 0;    // days that the player is told
    int totalCoinAmount = 0;  // a note of the designers
    int maxCoins = 4000;
    float originalPrice = 0, discountPercent = 0;  // the discount is a fraction

    int64_t GetEventDurationTicks() const { return eventDuration * engine::Clock::day; }

    // --- the game itself calls none of these ---
    int GetNextUnlockLevel(int level) const;
};

/// Win: it is full. End: it was bought, or there is none.
enum class PiggyBankState { Ready, Ongoing, Win, Failed, End };

struct PiggyBankEventInfo {
    int64_t endTime = 0;
    int currentCoins = 0, maxCoins = 0;
};

/// Keeps a copy of the coins that levels pay. The player may buy what is in it; every three days it is emptied.
class PiggyBankManager : public BehaviourSingleton<PiggyBankManager> {
public:
    static constexpr const char* productId = "pigbank_2.99";

    engine::Event<> OnNeedRefreshUI;

    PiggyBankConfig& config();
    /// Null while the player has not come that far.
    PiggyBankModel* model();

    bool IsReady();
    bool IsOpening();
    PiggyBankState CurEventState();
    int64_t EndUnlockTime();
    int64_t EndEventTime();
    PiggyBankEventInfo CurEventInfo();
    int NextUnlockLevel() { return config().unlockLevel; }
    bool IsClaimedReward() { return model() && model()->isClaimedReward; }
    bool IsCompleted() { return Is(Saved::End); }
    bool IsFailed() { return Is(Saved::Failed); }
    int GetCurrentCoins() { return model() ? model()->curCoins : 0; }
    bool IsFull() { return model() && model()->curCoins >= model()->maxCoins; }
    float GetOriginalPrice() { return config().originalPrice; }
    float GetDiscountedPrice() { return GetOriginalPrice() * (1 - config().discountPercent); }

    /// Opens the bank once the player has come far enough, and takes it away from one who is not there.
    void CheckUnlock();
    void AddCoins(int coins);
    /// Pays what is in it, and closes it.
    std::vector<Reward> ClaimReward();
    /// Its three days are over.
    bool ShouldRefresh();
    /// Empties it for new days; the caller saves.
    void Reset();

    void SetCoins(int coins);
    void SetClaimedReward();
    void TriggerRefreshUI() { OnNeedRefreshUI(); }
    void Save();

    /// At login.
    void Init();
    void Awake() override;

    // --- the game itself calls none of these ---
    float GetFillProgress();
    int GetPurchaseCount() { return model() ? model()->purchaseCount : 0; }
    bool CanPurchase() { return CurEventState() == PiggyBankState::Win; }  // a full one
    /// So that its days end then.
    void SetUnlockTime(int64_t ticks);
    /// A bank begins with `CheckUnlock` or `Reset`, and none fails.
    void StartEvent();
    void PlayFailedAnim();

private:
    using Saved = PiggyBankModel::EventState;

    TimeSpan Days();     // since it began, as the player is told
    TimeSpan Started();  // since it was begun by hand
    bool Is(Saved state) { return model() && model()->curEventState == state; }
    void OnSuccess(Match3GameSuccessEvent&) { CheckUnlock(); }
    void CheckReset();
    void CheckDate();
    void Changed();
    bool BeginPurchase();
    std::optional<std::vector<Reward>> GrantPurchase();
};
