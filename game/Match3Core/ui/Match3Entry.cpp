#include "game/Match3Core/ui/Match3Entry.h"

#include "engine/app/Pace.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/LanguageConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/ui/Match3QuestAdapter.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(Match3Entry)

using engine::Ref;
using engine::Routine;

namespace {
engine::PerRun<Ref<Match3Entry>> instance;

/// In the garage every feature listens.
Routine PayAtHome() {
    co_await engine::Until([] { return ProcedureManager::Flow().IsIn<ProcedureMain>(); });
    PendingWin::Pay();
}
}  // namespace

Ref<Match3Entry> Match3Entry::Instance() { return *instance; }

void Match3Entry::Awake() {
    GeneralConfig::Load();
    engine::Single<LanguageConfig>()->Load();
    if (*instance) return engine::Destroy(Ref<engine::Object>(&GetObject()));
    instance = this;
    GetObject().KeepAcrossScenes();
    GetObject().GetOrAdd<Match3QuestAdapter>();

    Match3StagesDB::currentLevel = [] { return UserDataManager::Instance()->GetLevel(); };
    ProcedureLogin::SaveLoaded().Add(this, [this] {
        GameModule::Localization->RemoveTextUpdateListener({this, &Match3Entry::FollowLanguage});
        GameModule::Localization->AddTextUpdateListener({this, &Match3Entry::FollowLanguage});
        Start([this]() -> Routine {
            co_await PayAtHome();
            FollowLanguage();
        });
    });
    OnGameStart.Add(this, &Match3Entry::FollowLanguage);  // a save from the cloud may have brought another
}

/// One language for the whole game: the one chosen in the settings.
void Match3Entry::FollowLanguage() {
    const auto chosen = engine::EnumFromName<Language>(engine::NameOf(GameModule::Localization->LanguageType()));
    engine::Single<LanguageConfig>()->ChangeLangage(chosen.value_or(Language::English));
}

void Match3Entry::Begin() { engine::Pace::Current().frameRate = 60; }

void Match3Entry::GameStart() {
    ingame = true;
    OnGameStart();
    StopBoard();
    Start(LoadScene());
    QzSoundSystem::Play(MusicType::GameMusic);
}

Routine Match3Entry::LoadScene() {
    PoolManager::Ins().DeSpawnAllEffect();
    const auto scene = engine::World::Current().LoadScene("GameScene");  // waits while the last level's still goes
    co_await engine::Until([&] { return !scene || scene->IsDone(); });
    co_await engine::Seconds(0.3f);
    engine::Log::Info("[Match3Launcher] Completed!");
}

/// Nothing of the level that is over goes on, and its turn is never finished.
void Match3Entry::StopBoard() {
    Match3Logic* logic = Match3Logic::Instance();
    if (!logic) return;
    logic->updates.ClearLoopData();
    logic->updates.ClearNormalUpdate();
    logic->updates.PauseGame();
}

void Match3Entry::OnGameFinish(const Match3GameFinishInfo& info) {
    StopBoard();
    OnGameEnd(info);
}

void Match3Entry::GameEnd() {
    if (!std::exchange(ingame, false)) return;  // twice would ask for the garage twice
    OnGameFinished();
}

}  // namespace Match3Core
