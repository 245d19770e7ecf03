#pragma once
#include "engine/ui/Touches.h"
#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/levels/AutoTestManager.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/ui/Match3Entry.h"

namespace Match3Core {

/// The scene of a level: plays the player's next one and hands its result on.
class LevelScreen : public engine::Component, public LevelFlow {
    FIELDS(LevelScreen, engine::Component, view, ground, PlayItself, SetLevel, WinNow, LoseNow)
public:
    engine::Ref<LevelView> view;
    engine::Ref<engine::Object> ground;  // the picture behind the board

    static engine::Ref<LevelScreen> Instance();

    int initCoinsNum = 0;  // the player's when the goals were met

    void OnGameWin();
    void OnGameLose();

    // --- for developers and scripts ---
    void PlayItself(bool on) { playsItself_ = on; }  // the automatic player moves, and gets as many moves as it needs
    void WinNow();
    void LoseNow();  // all moves are gone

    void Awake() override;
    void Begin() override;
    void Update() override;
    void OnDestroy() override;

    void SetLevel(int level) override;
    void Settle(bool isWin) override;
    void StartLevel() override;
    void ResetStreak() override;

private:
    void RecordWin();
    void ShowLosePanel();
    void ShowWin();
    void GoBack();
    void FitCamera();
    Match3Logic& Logic() const { return *view->Logic(); }

    engine::Ref<AIPlayer> player_ = engine::Make<AIPlayer>();
    bool playsItself_ = false;
    bool ended_ = false;
};

/// Brings the player's finger to the board.
class BoardTouch : public engine::Component, public engine::TouchHandler {
    FIELDS(BoardTouch, engine::Component, view)
public:
    engine::Ref<LevelView> view;

    void OnTouchDown(const engine::Touch& touch) override;
    void OnTouchUp(const engine::Touch& touch) override;
    void Update() override;

private:
    int touch_ = -1;
};

}  // namespace Match3Core
