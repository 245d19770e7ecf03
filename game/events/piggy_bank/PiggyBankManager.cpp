#include "game/events/piggy_bank/PiggyBankManager.h"

#include "engine/storage/Storage.h"
#include "game/events/common/EventBasics.h"
#include "game/framework/core/GameModule.h"
#include "game/Match3Core/ui/SettleManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(PiggyBankManager)

namespace {

constexpr int64_t kCycle = 3 * Clock::day;
// What the bank held when its purchase began, and which bank that was.
constexpr const char *kOrderedCoins = "PiggyBankOrderedCoins", *kOrderedCycle = "PiggyBankOrderedCycle";
constexpr const char* kOtherBank = "PiggyBankOfOtherDays";  // the one before this, or after it under a wrong date

Preferences& Flags() { return Application::Current().storage->preferences; }

bool IsInItsDays(const PiggyBankModel& bank) {
    const int64_t elapsed = Clock::Now() - bank.curUnlockTime;
    return elapsed >= 0 && elapsed < kCycle;
}

void KeepOtherBank(const PiggyBankModel& bank) {
    Flags().SetString(kOtherBank, fmt::format("{} {} {} {} {} {}", bank.curUnlockTime, bank.curCoins, bank.maxCoins,
                                              int(bank.curEventState), int(bank.isClaimedReward), bank.purchaseCount));
}

PiggyBankModel OtherBank() {
    PiggyBankModel bank;
    int state = 0;
    std::istringstream(Flags().GetString(kOtherBank)) >> bank.curUnlockTime >> bank.curCoins >> bank.maxCoins >>
        state >> bank.isClaimedReward >> bank.purchaseCount;
    bank.curEventState = PiggyBankModel::EventState(state);
    bank.lastRefreshTime = bank.curUnlockTime;
    return bank;
}

std::vector<Reward> Pay(int coins) {
    const std::vector<Reward> rewards{Reward{.Amount = coins, .IconPath = "Coins"}};
    GameModule::RewardManager->SaveRewards(rewards);
    return rewards;
}

}  // namespace

int PiggyBankConfig::GetNextUnlockLevel(int level) const {
    return level < unlockLevel ? unlockLevel : UnlockLevels::noMore;
}

PiggyBankConfig& PiggyBankManager::config() { return *ConfigAsset<PiggyBankConfig>("PiggyBankConfig"); }
PiggyBankModel* PiggyBankManager::model() { return GameModelManager::GetGameModel().piggyBankModel.get(); }
void PiggyBankManager::Save() { GameModelManager::Save(); }

void PiggyBankManager::Changed() {
    Save();
    TriggerRefreshUI();
}

void PiggyBankManager::Awake() {
    if (FindAll<PiggyBankManager>().size() > 1 && !(Instance() == this)) {
        Log::Warning("PiggyBankManager instance already exists, destroying duplicate");
        return Destroy(Ref<Object>(&GetObject()));
    }
    if (!Assets::Get<PiggyBankConfig>("PiggyBankConfig")) Log::Error("Failed to load PiggyBankConfig from Resources!");
    Every(60, 60, [this] { CheckReset(); });
}

void PiggyBankManager::Init() {
    GameModule::Event->Subscribe(this, &PiggyBankManager::OnSuccess);
    Event<int>& paidLate = Match3Core::SettleManager::Instance()->paidWithoutDialog;
    paidLate.RemoveAll(this);  // a restored save logs in again
    paidLate.Add(this, [this](int coins) {
        if (CurEventState() == PiggyBankState::Ongoing) AddCoins(coins);
    });
    IAPManager::instance()->Sells(
        productId, {.canBuy = [this] { return BeginPurchase(); }, .grant = [this] { return GrantPurchase(); }});
    CheckReset();
}

// --- how it stands ---

TimeSpan PiggyBankManager::Days() { return {model() ? model()->curUnlockTime : 0, config().GetEventDurationTicks()}; }
TimeSpan PiggyBankManager::Started() { return {model() ? model()->curStartTime : 0, config().GetEventDurationTicks()}; }

/// A clock that was set back by an hour or more does not count.
bool PiggyBankManager::IsReady() {
    if (!model()) return false;
    if (!model()->curUnlockTime) return PassedStages() >= config().unlockLevel;
    return Days().IsRunning() && Clock::Now() > model()->curUnlockTime - Clock::hour;
}

bool PiggyBankManager::IsOpening() { return Started().IsRunning() && !IsCompleted(); }

PiggyBankState PiggyBankManager::CurEventState() {
    if (IsFailed()) return PiggyBankState::Failed;
    if (Is(Saved::Win) && !IsClaimedReward()) return PiggyBankState::Win;
    if (IsOpening() || Is(Saved::Ongoing)) return PiggyBankState::Ongoing;
    return IsReady() ? PiggyBankState::Ready : PiggyBankState::End;
}

int64_t PiggyBankManager::EndUnlockTime() {
    if (!model()) return 0;
    if (!model()->curUnlockTime) {
        model()->curUnlockTime = Clock::Now();
        Save();
    }
    return Days().End();
}

int64_t PiggyBankManager::EndEventTime() { return Started().End(); }

PiggyBankEventInfo PiggyBankManager::CurEventInfo() {
    return {EndEventTime(), GetCurrentCoins(), model() ? model()->maxCoins : 0};
}

float PiggyBankManager::GetFillProgress() {
    return model() && model()->maxCoins > 0 ? float(model()->curCoins) / float(model()->maxCoins) : 0;
}

// --- its days ---

void PiggyBankManager::CheckUnlock() {
    auto& bank = GameModelManager::GetGameModel().piggyBankModel;
    const bool isReached = PassedStages() >= config().unlockLevel;
    if (isReached == bool(bank)) return CheckReset();
    bank = isReached ? std::make_shared<PiggyBankModel>() : nullptr;
    Reset();
    Changed();
}

bool PiggyBankManager::ShouldRefresh() {
    return model() && model()->curUnlockTime && !TimeSpan{model()->curUnlockTime, kCycle}.IsRunning();
}

/// A wrong date may have begun this bank. When the clock is back in the days of the one before it, that one goes on,
/// and this one waits for its own days.
void PiggyBankManager::CheckDate() {
    if (!model() || IsInItsDays(*model())) return;
    const PiggyBankModel other = OtherBank();
    if (!IsInItsDays(other)) return;
    KeepOtherBank(std::exchange(*model(), other));
    Changed();
}

void PiggyBankManager::CheckReset() {
    CheckDate();
    if (!ShouldRefresh()) return;
    Reset();
    Changed();
    Log::Info("[PiggyBankManager] Three days have passed: the bank begins anew.");
}

void PiggyBankManager::Reset() {
    if (!model()) return;
    if (model()->curUnlockTime) KeepOtherBank(*model());
    *model() = {};
    model()->maxCoins = config().maxCoins;
    model()->curUnlockTime = model()->lastRefreshTime = Clock::Now();
}

void PiggyBankManager::SetUnlockTime(int64_t ticks) {
    if (!model()) return Log::Error("PiggyBankModel is null!");
    model()->curUnlockTime = ticks - config().GetEventDurationTicks();
    Changed();
}

void PiggyBankManager::StartEvent() {
    if (!model()) return;
    model()->curStartTime = Clock::Now();
    model()->curEventState = Saved::Ongoing;
    Save();
}

void PiggyBankManager::PlayFailedAnim() {
    if (!model()) return;
    model()->curEventState = Saved::End;
    Save();
}

// --- its coins ---

void PiggyBankManager::AddCoins(int coins) {
    if (!Is(Saved::Ongoing)) return Log::Warning("[PiggyBankManager] There is no bank that takes {} coins.", coins);
    SetCoins(model()->curCoins + coins);
}

void PiggyBankManager::SetCoins(int coins) {
    if (!model()) return;
    model()->curCoins = std::max(std::min(coins, model()->maxCoins), 0);
    if (IsFull())
        model()->curEventState = Saved::Win;
    else if (Is(Saved::Win))
        model()->curEventState = Saved::Ongoing;
    Changed();
}

void PiggyBankManager::SetClaimedReward() {
    if (!model()) return;
    model()->isClaimedReward = true;
    model()->curEventState = Saved::End;
}

std::vector<Reward> PiggyBankManager::ClaimReward() {
    if (!model()) {
        Log::Error("[PiggyBankManager] There is no bank to pay out.");
        return {};
    }
    if (GetCurrentCoins() < 1) {
        Log::Warning("[PiggyBankManager] The bank is empty.");
        return {};
    }
    const std::vector<Reward> rewards = Pay(std::exchange(model()->curCoins, 0));
    SetClaimedReward();
    ++model()->purchaseCount;
    Changed();
    return rewards;
}

// --- its purchase ---

bool PiggyBankManager::BeginPurchase() {
    if (GetCurrentCoins() < 1) return false;
    Flags().SetInt(kOrderedCoins, GetCurrentCoins());
    Flags().SetString(kOrderedCycle, std::to_string(model()->curUnlockTime));
    return true;
}

/// Pays what is in the bank that was ordered, and if it was emptied meanwhile, what it held then. An order of which
/// this device knows nothing waits until there is something in the bank.
std::optional<std::vector<Reward>> PiggyBankManager::GrantPurchase() {
    const int ordered = Flags().GetInt(kOrderedCoins, GetCurrentCoins());
    if (ordered < 1) return {};
    const std::string cycle = model() ? std::to_string(model()->curUnlockTime) : "";
    const std::string orderedCycle = Flags().GetString(kOrderedCycle, cycle);
    const bool isThisBank = model() && orderedCycle == cycle;
    Flags().Remove(kOrderedCoins);
    Flags().Remove(kOrderedCycle);
    if (!isThisBank) {
        if (orderedCycle == std::to_string(OtherBank().curUnlockTime)) Flags().Remove(kOtherBank);  // it is sold
        return Pay(ordered);
    }
    model()->curCoins = std::max(ordered, model()->curCoins);
    return ClaimReward();
}
