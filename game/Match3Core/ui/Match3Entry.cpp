#include "game/Match3Core/ui/Match3Entry.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/Match3Core/levels/LanguageConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

namespace Match3Core {

REGISTER(Match3Entry)

namespace {
engine::PerRun<engine::Ref<Match3Entry>> instance;
}

engine::Ref<Match3Entry> Match3Entry::Instance() { return *instance; }

void Match3Entry::Awake() {
    instance = this;
    Match3StagesDB::currentLevel = [] { return UserDataManager::Instance()->GetLevel(); };
    ProcedureLogin::SaveLoaded().Add(this, [] {
        engine::Single<LanguageConfig>()->Load(UserDataManager::Instance()->GetService().language);
        PendingWin::Pay();
    });
}

void Match3Entry::OnDestroy() { Match3StagesDB::currentLevel = nullptr; }

void Match3Entry::GameStart() {
    ingame = true;
    OnGameStart();
    engine::World::Current().LoadScene("GameScene");  // waits while the last level's scene still goes
}

void Match3Entry::OnGameFinish(const Match3GameFinishInfo& info) {
    if (Match3Logic* logic = Match3Logic::Instance()) {
        logic->updates.ClearLoopData();
        logic->updates.PauseGame();  // nothing is left to finish the turn, and a level that was given up cannot be won
    }
    OnGameEnd(info);
}

void Match3Entry::GameEnd() {
    if (!std::exchange(ingame, false)) return;  // twice would ask for the garage twice
    OnGameFinished();
}

}  // namespace Match3Core
