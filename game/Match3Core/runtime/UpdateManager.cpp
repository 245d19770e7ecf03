/*
 * Drives the board in steps of fixed length. Update turns frame time into steps; each Step lets
 * the renderer update, runs the routines, then the logic messages, then the tweens, and closes
 * with the turn and its listeners. A routine stays in its list until it is done or throws. A pause
 * stops all of this but the normal list, as Step itself goes on.
 */
#include "game/Match3Core/runtime/UpdateManager.h"

#include "engine/core/Log.h"
#include "game/Match3Core/runtime/LogicMessageHandle.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/RenderManager.h"

namespace Match3Core {

using engine::Routine;

UpdateManager& UpdateManager::Instance() { return Match3Logic::Instance()->updates; }

void UpdateManager::Update(float seconds) {
    rest_ += seconds;
    // Screens show very nearly a step a frame: let that be exactly one, or falls would tremble.
    if (std::abs(rest_ - step) < step * 0.1f) rest_ = step;
    for (; rest_ >= step; rest_ -= step) Step();
}

void UpdateManager::Step() {
    if (!paused_) ++step_;
    if (isCanRenderUpdateInGameScene) RenderManager::Instance().RenderUpdate();
    if (isCanUpdateInGameScene) Run(UpdateList);
    // The flag is read again, because a routine that has just run may have paused the board.
    if (isCanUpdateInGameScene) HandleMessages();
    logicSequence.Step(step, step);
    tweens.Step(step, step);
    if (!paused_) {
        if (turn) turn();
        stepped();
    }
    Run(NormalUpdateList);
}

void UpdateManager::HandleMessages() {
    currentlogicMessageList.swap(logicMessageList);  // what handlers post waits for the next step
    // ClearLoopData, called from a handler, would empty this list: hence the size is read each
    // time and the message is moved out first.
    for (size_t i = 0; i < currentlogicMessageList.size(); ++i) {
        LogicMessageEvent message = std::move(currentlogicMessageList[i]);
        try {
            LogicMessageHandle::Handle(message);
        } catch (const std::exception& error) {
            engine::Log::Error("{} could not be handled: {}", engine::NameOf(message.type), error.what());
        }
    }
    currentlogicMessageList.clear();
}

namespace {
// True means that the routine has more to do; one that throws counts as finished, so the others go
// on.
bool StepSafely(Routine& routine) {
    try {
        return routine.Step();
    } catch (const std::exception& error) {
        engine::Log::Error("A rule of the board ended: {}", error.what());
        return false;
    }
}
}  // namespace

void UpdateManager::Run(Routines& routines) {
    const size_t count = routines.size();  // those that start now had their first part
    // Routines added during the run lie beyond count and wait for the next step; the second test
    // keeps the index in range if the list is cleared meanwhile.
    for (size_t i = 0; i < count && i < routines.size(); ++i) {
        Routine routine = std::move(routines[i]);  // the list may grow, and move, while it runs
        if (StepSafely(routine) && i < routines.size()) routines[i] = std::move(routine);
    }
    std::erase_if(routines, [](const Routine& routine) { return routine.IsDone(); });
}

void UpdateManager::Start(Routine routine) {
    if (StepSafely(routine)) UpdateList.push_back(std::move(routine));
}
void UpdateManager::AddNormalUpdateToManager(Routine routine) {
    if (StepSafely(routine)) NormalUpdateList.push_back(std::move(routine));
}

void UpdateManager::AddTimer(float seconds, std::function<void()> call) {
    // Both values are parameters, not captures: a routine keeps its own parameters, while the
    // lambda and its captures are gone after this statement.
    Start([](float seconds, std::function<void()> call) -> Routine {
        co_await Wait(seconds);
        call();
    }(seconds, std::move(call)));
}

void UpdateManager::AddUpdateToManager(std::function<bool(float)> update, std::function<void()> finish) {
    Start([](std::function<bool(float)> update, std::function<void()> finish) -> Routine {
        do co_await engine::NextFrame();
        while (!update(step));
        if (finish) finish();
    }(std::move(update), std::move(finish)));
}

Routine During(float seconds, std::function<void(float)> move) {
    // For 0.04 seconds the parts are about 0.42 and 0.83, then 1 in the third step. With no more
    // than one step's time, 1 comes at once, without waiting.
    for (float time = UpdateManager::step; time < seconds; time += UpdateManager::step) {
        move(time / seconds);
        co_await engine::NextFrame();
    }
    move(1);
}

void UpdateManager::PauseGame() { SetPaused(true); }
void UpdateManager::PlayGame() { SetPaused(false); }

void UpdateManager::PressPauseKey() {
    isP ? PauseGame() : PlayGame();
    isP = !isP;
}

void UpdateManager::SetPaused(bool paused) {
    // While paused_ is set, Step does not raise step_, so Now stands still as well.
    paused_ = tweens.paused = logicSequence.paused = paused;
    isCanUpdateInGameScene = isCanRenderUpdateInGameScene = !paused;
    if (!RenderManager::Instance().shown) return;
    if (paused)
        PoolManager::Ins().PauseEffect();
    else
        PoolManager::Ins().PlayEffect();
}

void UpdateManager::ClearLoopData() {
    ClearSequence();
    ClearTween();
    ClearLogicUpdata();
    ClearRenderUpdate();
    logicMessageList.clear();
    currentlogicMessageList.clear();
}

void UpdateManager::ClearRenderUpdate() {
    if (auto* render = engine::Single<RenderManager>()) render->ClearData();  // none while the game ends
}

}  // namespace Match3Core
