#pragma once
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Tween.h"
#include "game/Match3Core/runtime/LogicMessages.h"

namespace Match3Core {

/// The clock of a level. It goes in fixed steps, whatever the frame rate, so that the same seed and the same input
/// give the same game; everything timed on the board runs on it and stands still while it is paused.
///
/// Timed rules read best as routines: `UpdateManager::Instance().Start(Blast(cell));` with `co_await Wait(0.3f);`
/// inside.
class UpdateManager {
public:
    static constexpr float step = 1.0f / 60;

    static UpdateManager& Instance();

    /// Makes as many steps as the time allows; the rest stays for the next frame.
    void Update(float seconds);
    void Step();
    double Now() const { return double(step_) * step; }
    int64_t StepNumber() const { return step_; }
    /// How far the next step is, from 0 to 1: views draw between two steps.
    float Rest() const { return rest_ / step; }
    /// The end of each step: pieces fall, and the turn goes on. Then others may look on.
    std::function<void()> turn;
    engine::Event<> stepped;

    // --- on the board's time ---
    /// Its first part runs inside this call, the next ones once a step.
    void Start(engine::Routine routine);
    void AddTimer(float seconds, std::function<void()> call);
    /// It is handled after the routines of a step, in the order of posting.
    void AddMessageToLogicUpdate(LogicMessageEvent message) { logicMessageList.push_back(std::move(message)); }

    engine::TweenGroup tweens;  // `Tween::Scale(...).In(updates.tweens)`
    engine::Tween AddTweenToList(engine::Tween tween) { return tween.In(tweens); }
    engine::Tween AddSequenceToList(engine::Tween sequence) { return sequence.In(logicSequence); }
    engine::Tween GetSequence() { return AddSequenceToList(engine::Tween::Sequence()); }

    // --- pauses of the whole board, with its effects ---
    void PauseGame();
    void PlayGame();
    bool isPause() const { return paused_; }
    /// The developers' key: every second press pauses.
    void PressPauseKey();

    bool isCanUpdateInGameScene = true;  // routines and logic messages

    // --- forgetting what is under way, without finishing it ---
    /// All but the normal updates; waiting messages too, whose cells may be gone by the time of their turn.
    void ClearLoopData();
    void ClearLogicUpdata() { UpdateList.clear(); }
    void ClearNormalUpdate() { NormalUpdateList.clear(); }
    void ClearRenderUpdate();
    void ClearTween() { tweens.Clear(); }
    void ClearSequence() { logicSequence.Clear(); }

    // --- the game itself calls none of these ---
    /// Called every step with its length until it answers true; then `finish` follows. Rules start a routine instead.
    void AddUpdateToManager(std::function<bool(float)> update, std::function<void()> finish = {});
    /// Like Start, but goes on while the board is paused. So do the routines of screens, which the game uses for that.
    void AddNormalUpdateToManager(engine::Routine routine);
    // Pauses of one part.
    void LogicUpdatePause() { isCanUpdateInGameScene = false; }
    void LogicUpdatePlay() { isCanUpdateInGameScene = true; }
    void RenderUpdatePause() { isCanRenderUpdateInGameScene = false; }
    void RenderUpdatePlay() { isCanRenderUpdateInGameScene = true; }
    void LogicTweenPause() { tweens.paused = true; }
    void LogicTweenPlay() { tweens.paused = false; }
    void LogicSequencePause() { logicSequence.paused = true; }
    void LogicSequencePlay() { logicSequence.paused = false; }

private:
    using Routines = std::vector<engine::Routine>;
    static void Run(Routines& routines);
    void HandleMessages();
    void SetPaused(bool paused);

    Routines UpdateList, NormalUpdateList;
    std::vector<LogicMessageEvent> logicMessageList, currentlogicMessageList;
    engine::TweenGroup logicSequence;
    int64_t step_ = 0;
    float rest_ = 0;
    bool paused_ = false;
    bool isCanRenderUpdateInGameScene = true;
    bool isP = false;  // the key pauses next
};

/// Waits in a routine of the board; ends in the first step before which more than so many seconds have gone by.
struct Wait : engine::Awaitable {
    explicit Wait(float seconds) : left(seconds) {}
    bool IsOver() override {
        if (left < 0) return true;
        left -= UpdateManager::step;
        return false;
    }
    float left;
};

/// Calls `move` once a step for so many seconds, with the part of them that is over; the last time with 1.
engine::Routine During(float seconds, std::function<void(float part)> move);

}  // namespace Match3Core
