#include "game/events/polar_survival/PolarSurvivalManager.h"

#include "game/events/common/EventBasics.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"

using engine::Clock;

REGISTER(PolarSurvivalManager)

int PolarSurvivalConfig::GetNextUnlockLevel(int level) const {
    for (int unlock : unlockLevelList)
        if (unlock > level) return unlock;
    return UnlockLevels::noMore;
}

PolarSurvivalConfig& PolarSurvivalManager::config() { return *ConfigAsset<PolarSurvivalConfig>("PolarSurvivalConfig"); }
PolarSurvivalModel& PolarSurvivalManager::Model() { return SavedPart(&GameModel::polarSurvivalModel); }
void PolarSurvivalManager::Save() { GameModelManager::Save(); }

TimeSpan PolarSurvivalManager::Round() { return {Model().curStartTime, config().eventDuration * Clock::hour}; }
TimeSpan PolarSurvivalManager::ReadyWindow() { return {Model().curUnlockTime, config().eventDuration * Clock::hour}; }
int64_t PolarSurvivalManager::EndEventTime() { return Round().End(); }
int64_t PolarSurvivalManager::EndUnlockTime() { return ReadyWindow().End(); }

/// Whoever is past the entry of the list already needs one more won level.
int PolarSurvivalManager::NextUnlockLevel() {
    return std::max(config().GetNextUnlockLevel(Model().preStartLevel), PassedStages() + 1);
}

int PolarSurvivalManager::passedLevelCount() {
    if (IsFailed() && failedAt_) return *failedAt_;
    return std::clamp(PassedStages() - Model().curStartLevel, 0, config().needPassedLevelCount);
}

PolarSurvivalEventInfo PolarSurvivalManager::CurEventInfo() {
    return {EndEventTime(), Model().curPlayerCount, config().maxPlayerCount, passedLevelCount(),
            config().needPassedLevelCount};
}

bool PolarSurvivalManager::IsOpening() { return !IsCompleted() && Round().IsRunning(); }

/// A clock that was set back by an hour or more does not bring a missed round again; the next won level does.
bool PolarSurvivalManager::IsReady() {
    return ReadyWindow().IsRunning() && Clock::Now() > Model().curUnlockTime - Clock::hour;
}

/// What was won or lost waits for the player to see it, however long that takes.
PolarSurvivalManager::EventState PolarSurvivalManager::CurEventState() {
    if (IsFailed()) return EventState::Failed;
    if (Model().curEventState == Saved::Win && !Model().isClaimedReward) return EventState::Win;
    return IsOpening() ? EventState::Ongoing : IsReady() ? EventState::Ready : EventState::End;
}

void PolarSurvivalManager::StartEvent() {
    PolarSurvivalModel& model = Model();
    model.preStartLevel = model.curStartLevel;
    model.preStartTime = model.curStartTime;
    model.curStartLevel = PassedStages();
    model.curStartTime = Clock::Now();
    model.isClaimedReward = false;
    model.curPlayerCount = config().maxPlayerCount;
    model.curEventState = Saved::Ongoing;
    Save();
}

std::vector<Reward> PolarSurvivalManager::ClaimReward() {
    PolarSurvivalModel& model = Model();
    const int share = model.curPlayerCount > 0 ? config().totalCoinAmount / model.curPlayerCount : 0;
    const std::vector<Reward> rewards{Reward{.Amount = share, .IconPath = "Coins"}};
    GameModule::RewardManager->SaveRewards(rewards);
    model.isClaimedReward = true;
    model.curEventState = Saved::End;
    EndReset();
    return rewards;
}

void PolarSurvivalManager::PlayFailedAnim() {
    Model().curEventState = Saved::End;
    EndReset();
}

/// The next round opens at the first entry of the list above where this one started, or after that one if the player is
/// past it already.
void PolarSurvivalManager::EndReset() {
    PolarSurvivalModel& model = Model();
    const int next = config().GetNextUnlockLevel(model.curStartLevel);
    model.preStartLevel = PassedStages() >= next ? next : model.curStartLevel;
    model.preStartTime = model.curStartTime;
    model.curStartLevel = 0;
    model.curStartTime = model.curUnlockTime = 0;
    Save();
    OnNeedRefreshUI();
}
