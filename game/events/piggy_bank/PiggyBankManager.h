#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// "config/PiggyBankConfig.json".
struct PiggyBankConfig : engine::Asset {
    FIELDS(PiggyBankConfig, engine::Record, unlockLevel, eventDuration, maxCoins, googleId, price)
    int unlockLevel = 10;   // passed stages
    int eventDuration = 3;  // days that the player is told
    int maxCoins = 4000;
    std::string googleId = "pigbank_2.99", price = "$2.99";
};

/// Keeps a copy of the coins that levels pay. The player may buy what is in it; every three days it is emptied.
class PiggyBankManager : public BehaviourSingleton<PiggyBankManager> {
public:
    enum class State { Locked, Ongoing, Win, Failed, End };  // Win: it is full. End: it was bought

    engine::Event<> OnNeedRefreshUI;

    PiggyBankConfig& config();
    /// None while the player has not come that far.
    PiggyBankModel* model();
    State CurEventState();
    int64_t EndUnlockTime();
    bool IsClaimedReward();

    /// Opens the bank once the player has come far enough, and takes it away from one who is not there.
    void CheckUnlock();
    void AddCoins(int coins);
    /// Pays what is in it, after the purchase.
    std::vector<Reward> ClaimReward();
    /// Begins anew when the time is over.
    void CheckReset();

    void Awake() override;
};
