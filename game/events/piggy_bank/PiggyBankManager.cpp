#include "game/events/piggy_bank/PiggyBankManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/purchase/IAPManager.h"

using engine::Clock;
using Saved = PiggyBankModel::EventState;

REGISTER(PiggyBankManager)

namespace {
constexpr int64_t kCycle = 3 * Clock::day;
}

PiggyBankConfig& PiggyBankManager::config() { return *ConfigAsset<PiggyBankConfig>("PiggyBankConfig"); }
/// A purchase whose answer comes late is granted as soon as there is something in it.
void PiggyBankManager::Awake() {
    IAPManager::instance()->Sells(config().googleId, {.grant = [this] {
                                      return ClaimReward().empty() ? IAPManager::Granted() : std::vector<Reward>();
                                  }});
    Every(60, 60, [this] { CheckReset(); });
}

PiggyBankModel* PiggyBankManager::model() { return GameModelManager::GetGameModel().piggyBankModel.get(); }
int64_t PiggyBankManager::EndUnlockTime() {
    return model() ? model()->curUnlockTime + config().eventDuration * Clock::day : 0;
}
bool PiggyBankManager::IsClaimedReward() { return model() && model()->isClaimedReward; }

PiggyBankManager::State PiggyBankManager::CurEventState() {
    if (!model()) return State::Locked;
    switch (model()->curEventState) {
        case Saved::Ongoing: return State::Ongoing;
        case Saved::Win: return model()->isClaimedReward ? State::End : State::Win;
        case Saved::Failed: return State::Failed;
        case Saved::End: break;
    }
    return State::End;
}

void PiggyBankManager::CheckUnlock() {
    auto& bank = GameModelManager::GetGameModel().piggyBankModel;
    const bool open = Match3StagesDB::instance()->passedStages() >= config().unlockLevel;
    if (open != bool(bank)) {
        bank = open ? std::make_shared<PiggyBankModel>() : nullptr;
        if (open) {
            bank->curUnlockTime = Clock::Now();
            bank->maxCoins = config().maxCoins;
        }
        GameModelManager::Save();
    }
    CheckReset();
}

void PiggyBankManager::CheckReset() {
    PiggyBankModel* bank = model();
    if (!bank || !bank->curUnlockTime || Clock::Now() - bank->curUnlockTime < kCycle) return;
    bank->curStartTime = 0;
    bank->curCoins = 0;
    bank->maxCoins = config().maxCoins;
    bank->curEventState = Saved::Ongoing;
    bank->curUnlockTime = bank->lastRefreshTime = Clock::Now();
    bank->isClaimedReward = false;
    bank->purchaseCount = 0;
    GameModelManager::Save();
    OnNeedRefreshUI();
}

void PiggyBankManager::AddCoins(int coins) {
    PiggyBankModel* bank = model();
    if (!bank || bank->curEventState != Saved::Ongoing) return;
    bank->curCoins = std::min(bank->curCoins + coins, bank->maxCoins);
    if (bank->curCoins >= bank->maxCoins) bank->curEventState = Saved::Win;
    GameModelManager::Save();
    OnNeedRefreshUI();
}

std::vector<Reward> PiggyBankManager::ClaimReward() {
    PiggyBankModel* bank = model();
    if (!bank || bank->curCoins < 1) return {};
    Reward coins;
    coins.Amount = bank->curCoins;
    coins.IconPath = "Coins";
    GameModule::RewardManager->SaveRewards(std::vector{coins});
    bank->isClaimedReward = true;
    bank->curEventState = Saved::End;
    ++bank->purchaseCount;
    bank->curCoins = 0;
    GameModelManager::Save();
    OnNeedRefreshUI();
    return {coins};
}
