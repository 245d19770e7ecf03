// What won and lost levels do to a round. The settlement and the garage both tell of each level: it counts with the
// first, and whatever follows is queued once.
#include "engine/storage/Storage.h"
#include "game/events/common/EventBasics.h"
#include "game/events/polar_survival/PolarSurvivalGuide.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/IGarage.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/RoadToLevels.h"
#include "game/Match3Core/ui/LevelStakes.h"

using namespace engine;

namespace {

void QueueOnce(std::function<void()> show) {
    if (!std::ranges::count(AnimQueueData::AfterLevel().list, AnimDataPriority::PolarSurvival, &AnimData::Priority))
        AnimQueueData::AddAnimData({std::move(show), 0.5f, AnimDataPriority::PolarSurvival});
}

}  // namespace

void PolarSurvivalManager::Init() {
    GameModule::Event->Subscribe(this, &PolarSurvivalManager::OnSuccess);
    GameModule::Event->Subscribe(this, &PolarSurvivalManager::OnFailed);
    auto& asked = Match3Core::LevelStakes::Asked();
    asked.RemoveAll(this);
    asked.Add(this, [this](Match3Core::LevelStakes& stakes) {
        if (IsOpening() && Model().curEventState == Saved::Ongoing) stakes.pictures.emplace_back("icon/snowflake");
    });
    failedAt_.reset();
    World::Current().sceneLoaded.RemoveAll(this);
    World::Current().sceneLoaded.Add(this, [this](Ref<Scene>) { ListenToGarage(); });
    ListenToGarage();
    QueueFailure();  // the game may have ended before it was shown
    if (CurEventState() == EventState::Win) Start(PayAtHome());
}

/// It comes after the login, and anew after a save was restored.
void PolarSurvivalManager::ListenToGarage() {
    const auto road = RoadToLevels::Instance();
    if (!road || road->OnReturnToMain.Has({this, &PolarSurvivalManager::OnReturnToMain})) return;
    road->OnReturnToMain.Add(this, &PolarSurvivalManager::OnReturnToMain);
    road->OnFailedReturnToMain.Add(this, &PolarSurvivalManager::OnFailedReturnToMain);
}

void PolarSurvivalManager::OnSuccess(Match3GameSuccessEvent&) {
    PolarSurvivalModel& model = Model();
    if (IsOpening()) {
        if (model.curEventState == Saved::Ongoing) {
            const bool isAcross = passedLevelCount() >= config().needPassedLevelCount;
            Random& chance = Random::Effects();
            model.curPlayerCount = isAcross ? chance.Range(8, 11) : model.curPlayerCount - chance.Range(7, 10);
            if (isAcross) model.curEventState = Saved::Win;
            Save();
        }
        return QueueStep();
    }
    if (PassedStages() >= config().GetNextUnlockLevel(model.preStartLevel)) {
        model.curUnlockTime = Clock::Now();
        Save();
        OnNeedRefreshUI();
    }
    if (IsReady() && !PolarSurvivalGuide::Instance()->IsStoryTold()) QueueGuide();
}

void PolarSurvivalManager::OnReturnToMain() {
    if (IsOpening()) return QueueStep();
    Preferences& flags = Application::Current().storage->preferences;
    if (flags.GetInt("FirstUnlockPolarSurvival") != 0 || !IsReady()) return;
    flags.SetInt("FirstUnlockPolarSurvival", 1);
    QueueGuide();
}

void PolarSurvivalManager::OnFailed(Match3GameFailedEvent&) {
    if (IsOpening() && Model().curEventState == Saved::Ongoing) {
        failedAt_ = passedLevelCount();
        Model().curEventState = Saved::Failed;
        Save();
    }
    QueueFailure();
}

void PolarSurvivalManager::QueueStep() {
    if (IsFailed()) return QueueFailure();
    PopupQueueData::AfterLevel().AddData({UIType::PolarSurvivalPanel, true});
}

void PolarSurvivalManager::QueueGuide() {
    QueueOnce([] { PolarSurvivalGuide::Instance()->StartGuide(); });
}

/// It is shown at home, or after the next won level if that comes first.
void PolarSurvivalManager::QueueFailure() {
    if (!IsFailed()) return;
    QueueOnce(Delegate<>(this, &PolarSurvivalManager::ShowFailure));
    if (!awaitingHome_) awaitingHome_ = Start(ShowFailureAtHome());
}

Routine PolarSurvivalManager::ShowFailureAtHome() {
    co_await NextFrame();
    co_await Until([this] { return !IsFailed() || IGarage::MayShowUnasked(); });
    ShowFailure();
}

/// Its panel pays.
Routine PolarSurvivalManager::PayAtHome() {
    co_await NextFrame();
    co_await Until([this] { return CurEventState() != EventState::Win || IGarage::MayShowUnasked(); });
    if (CurEventState() == EventState::Win) GameModule::UI->OpenPanel(UIType::PolarSurvivalPanel, true);
}

void PolarSurvivalManager::ShowFailure() {
    if (IsFailed()) GameModule::UI->OpenPanel(UIType::PolarSurvivalPanel, false);
}
