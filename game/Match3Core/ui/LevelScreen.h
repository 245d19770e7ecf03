#pragma once

#include "engine/ui/BackKey.h"
#include "engine/ui/Touches.h"
#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/ui/Match3Entry.h"

namespace Match3Core {

/// The scene of a level: plays the player's next one, and ties it to its display and to the game.
class LevelScreen : public engine::Component, public engine::BackKeyHandler {
    FIELDS(LevelScreen, engine::Component, view, ground, PlayItself, SetLevel, WinNow, LoseNow)

public:
    engine::Ref<LevelView> view;
    engine::Ref<engine::Object> ground;  // the picture behind the board

    static engine::Ref<LevelScreen> Instance();

    /// The boards of a won level go; then `next` follows.
    void HideBoards(std::function<void()> next);

    // --- for scripts ---
    void PlayItself(bool on) { playsItself_ = on; }  // the automatic player moves, and gets as many moves as it needs
    void SetLevel(int level);
    void WinNow();
    void LoseNow();

    void Awake() override;
    void Begin() override;
    void Update() override;
    bool TakeBackKey() override;

private:
    void Refuse();
    void MovesUsedUp();

    engine::Ref<AIPlayer> player_ = engine::Make<AIPlayer>();
    bool playsItself_ = false;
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
    engine::Vec2 window_{0};  // its size in the last frame
};

}  // namespace Match3Core
