#include "game/events/polar_survival/PolarSurvivalManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using engine::Clock;
using engine::Random;
using Saved = PolarSurvivalModel::EventState;

REGISTER(PolarSurvivalManager)

namespace {
int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
}  // namespace

int PolarSurvivalConfig::GetNextUnlockLevel(int level) const {
    for (int unlock : unlockLevelList)
        if (unlock > level) return unlock;
    return 999;
}

PolarSurvivalConfig& PolarSurvivalManager::config() { return *ConfigAsset<PolarSurvivalConfig>("PolarSurvivalConfig"); }

PolarSurvivalModel& PolarSurvivalManager::Model() {
    auto& model = GameModelManager::GetGameModel().polarSurvivalModel;
    if (!model) model = std::make_shared<PolarSurvivalModel>();
    return *model;
}

void PolarSurvivalManager::Awake() {
    GameModule::Event->Subscribe(this, &PolarSurvivalManager::OnSuccess);
    GameModule::Event->Subscribe(this, &PolarSurvivalManager::OnFailed);
}

int64_t PolarSurvivalManager::EndEventTime() { return Model().curStartTime + config().eventDuration * Clock::hour; }
int64_t PolarSurvivalManager::EndUnlockTime() { return Model().curUnlockTime + config().eventDuration * Clock::hour; }
int PolarSurvivalManager::NextUnlockLevel() { return config().GetNextUnlockLevel(PassedStages()); }
int PolarSurvivalManager::playerCount() { return Model().curPlayerCount; }
int PolarSurvivalManager::passedLevelCount() {
    return std::clamp(PassedStages() - Model().curStartLevel, 0, config().needPassedLevelCount);
}

bool PolarSurvivalManager::IsOpening() {
    const PolarSurvivalModel& model = Model();
    return model.curStartTime && model.curEventState != Saved::End && Clock::Now() < EndEventTime();
}

/// A clock that was set back by an hour or more does not bring a missed round again.
bool PolarSurvivalManager::IsReady() {
    const int64_t unlocked = Model().curUnlockTime, now = Clock::Now();
    return unlocked > 0 && now > unlocked - Clock::hour && now < EndUnlockTime();
}

/// What was won or lost waits for the player to see it, however long that takes.
PolarSurvivalManager::EventState PolarSurvivalManager::CurEventState() {
    const PolarSurvivalModel& model = Model();
    if (model.curEventState == Saved::Failed) return EventState::Failed;
    if (model.curEventState == Saved::Win && !model.isClaimedReward) return EventState::Win;
    return IsOpening() ? EventState::Ongoing : IsReady() ? EventState::Ready : EventState::End;
}

void PolarSurvivalManager::OnSuccess(Match3GameSuccessEvent&) {
    PolarSurvivalModel& model = Model();
    if (IsOpening()) {
        if (model.curEventState == Saved::Ongoing) {
            if (passedLevelCount() < config().needPassedLevelCount) {
                model.curPlayerCount -= Random::Effects().Range(7, 10);
            } else {
                model.curEventState = Saved::Win;
                model.curPlayerCount = Random::Effects().Range(8, 11);
            }
            GameModelManager::Save();
        }
        PopupQueueData::AddDataToQueue({UIType::PolarSurvivalPanel, true});
        return;
    }
    if (PassedStages() >= config().GetNextUnlockLevel(model.preStartLevel)) {
        model.curUnlockTime = Clock::Now();
        GameModelManager::Save();
        OnNeedRefreshUI();
    }
    const auto& seen = GameModelManager::GetGameModel().dialogModel;
    if (IsReady() && !(seen && seen->isFirstOpenPolarSurvival))
        AnimQueueData::AddAnimData({[] { StartGuide(); }, 0.5f, AnimDataPriority::PolarSurvival});
}

void PolarSurvivalManager::OnFailed(Match3GameFailedEvent&) {
    PolarSurvivalModel& model = Model();
    if (IsOpening() && model.curEventState == Saved::Ongoing) {
        model.curEventState = Saved::Failed;
        GameModelManager::Save();
    }
    if (CurEventState() == EventState::Failed)
        AnimQueueData::AddAnimData({[] { GameModule::UI->OpenPanel(UIType::PolarSurvivalPanel, false); }, 0.5f,
                                    AnimDataPriority::PolarSurvival});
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
    GameModelManager::Save();
}

std::vector<Reward> PolarSurvivalManager::ClaimReward() {
    PolarSurvivalModel& model = Model();
    Reward share;
    share.Amount = model.curPlayerCount > 0 ? config().totalCoinAmount / model.curPlayerCount : 0;
    share.IconPath = "Coins";
    GameModule::RewardManager->SaveRewards(std::vector{share});
    model.isClaimedReward = true;
    model.curEventState = Saved::End;
    EndReset();
    return {share};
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
    GameModelManager::Save();
    OnNeedRefreshUI();
}
