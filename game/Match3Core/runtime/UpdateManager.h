#pragma once
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Tween.h"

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
    /// Called every step with its length until it answers true; then `finish` follows.
    void AddUpdateToManager(std::function<bool(float)> update, std::function<void()> finish = {});
    /// Runs after the routines of a step: what must not happen in the middle of another rule.
    void AddMessageToLogicUpdate(std::function<void()> message);
    engine::TweenGroup tweens;  // `Tween::Scale(...).In(updates.tweens)`

    /// Like Start, but goes on while the board is paused.
    void StartNormal(engine::Routine routine);

    void PauseGame() { SetPaused(true); }
    void PlayGame() { SetPaused(false); }
    bool isPause() const { return paused_; }
    /// Forgets everything that is under way, without finishing it.
    void ClearLoopData();

private:
    void SetPaused(bool paused);
    using Routines = std::vector<engine::Routine>;
    static void Run(Routines& routines);

    Routines routines_, normalRoutines_;
    std::vector<std::function<void()>> messages_, current_;
    int64_t step_ = 0;
    float rest_ = 0;
    bool paused_ = false;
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

}  // namespace Match3Core
