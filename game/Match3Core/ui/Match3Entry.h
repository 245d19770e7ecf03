#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"
#include "game/Match3Core/element/Match3GameFinishInfo.h"

namespace Match3Core {

/// The door between the garage and the levels. It stands in the boot scene and lives as long as the game.
class Match3Entry : public engine::Component {
    FIELDS(Match3Entry, engine::Component, GameStart, GameEnd)
public:
    static engine::Ref<Match3Entry> Instance();

    engine::Event<> OnGameStart;
    engine::Event<Match3GameFinishInfo> OnGameEnd;  // a level was won
    engine::Event<> OnGameFinished;                 // the player goes back to the garage
    bool ingame = false;                            // from the first level's start until then

    static engine::Ref<engine::Camera> MainCamera() { return engine::Camera::Main(); }
    /// Loads the scene of a level; the level is the player's next.
    void GameStart();
    void OnGameFinish(const Match3GameFinishInfo& info);
    void GameEnd();

    void Awake() override;
    void Begin() override;

private:
    void FollowLanguage();
    static void StopBoard();
    static engine::Routine LoadScene();
};

}  // namespace Match3Core
