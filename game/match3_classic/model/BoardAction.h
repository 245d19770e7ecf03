#pragma once
#include <list>

#include "engine/core/Routine.h"
#include "game/match3_classic/model/Lock.h"

namespace QzMatch3 {

class ActionManager;
class Match3Game;

/// Something on the board that takes time: a swap, an explosion, a flight. It locks the slots that it works on, and its
/// end sets them free. Most are a routine on the board's time:
///
///     class CollectCoinAction : public BoardAction {
///         Routine Play() override {
///             lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended).LockSlot(&slot);
///             co_await Wait(delay);
///             co_await Over(0.4f, [&](float part) { coin.localPosition = glm::mix(from, to, part); });
///             game.OnCollectCoin();
///         }
class BoardAction : public engine::Managed {
public:
    using enum Flag;
    using Routine = engine::Routine;

    LockContainer lockContainer;
    bool isAlive = false;  // false ends it
    bool isStarted = false;

    /// Starts it again in the next step.
    virtual void Reset() { isStarted = false; }
    virtual void OnStart(ActionManager& manager);
    virtual void OnUpdate(float deltaTime);
    /// A wish from outside to end early; most don't listen.
    virtual void Stop() {}

protected:
    /// What it does, a part each step; it is over when this ends.
    virtual Routine Play() { co_return; }
    float deltaTime = 0;  // of the current step

    struct NextStep : engine::Awaitable {
        bool IsOver() override { return true; }
    };
    // Both count the step in which they begin, and go on in the first one that finds their time full.
    struct Waiting : engine::Awaitable {
        Waiting(const BoardAction& action, float seconds) : action(action), seconds(seconds) {}
        bool await_ready() { return IsOver(); }
        bool IsOver() override {
            if (time >= seconds) return true;
            time += action.deltaTime;
            return false;
        }
        const BoardAction& action;
        float seconds, time = 0;
    };
    struct Posing : engine::Awaitable {
        Posing(const BoardAction& action, float seconds, std::function<void(float)> pose)
            : action(action), seconds(seconds), pose(std::move(pose)) {}
        bool await_ready() { return IsOver(); }
        bool IsOver() override {
            if (std::exchange(isSeen, true) && time >= seconds) return true;
            time += action.deltaTime;
            pose(seconds > 0 ? std::min(time / seconds, 1.f) : 0);
            return false;
        }
        const BoardAction& action;
        float seconds, time = 0;
        bool isSeen = false;
        std::function<void(float)> pose;
    };
    Waiting Wait(float seconds) const { return {*this, seconds}; }
    /// Calls `pose` every step, at least once, with the part of the time that has gone by; of no time none ever does.
    Posing Over(float seconds, std::function<void(float)> pose) const { return {*this, seconds, std::move(pose)}; }

private:
    Routine routine_;
    bool isPlaying_ = false;
};

/// One that goes by the board's time: its first step lasts as long as any other.
class BoardTimeAction : public BoardAction {
public:
    void OnUpdate(float deltaTime) override;

protected:
    explicit BoardTimeAction(Match3Game& game) : game(game) {}
    Match3Game& game;
};

/// Steps the actions of a board in the order in which they were added.
class ActionManager {
public:
    int ActionCount() const { return int(actions_.size()); }
    /// Starts it at once, with a step of no time.
    void AddActionAndRun(engine::Ref<BoardAction> action);
    void AddAction(engine::Ref<BoardAction> action) { AddActionAndRun(std::move(action)); }
    /// Makes one and adds it.
    template <class T, class... Args> engine::Ref<T> Add(Args&&... args) {
        const engine::Ref<T> action = engine::Make<T>(std::forward<Args>(args)...);
        AddAction(action);
        return action;
    }
    void OnUpdate(float deltaTime);

private:
    using Actions = std::list<engine::Ref<BoardAction>>;
    Actions::iterator Remove(Actions::iterator action);
    static void OnActionRemoved(BoardAction& action) { action.lockContainer.UnlockAll(); }
    Actions actions_;
};

/// Something that concerns the whole board and goes on in every step: belts, bubbles.
class BoardComponent {
public:
    virtual ~BoardComponent() = default;
    virtual void Update(float deltaTime) {}
    virtual bool isMoving() const { return false; }
    virtual bool needsToActivateConveyor() const { return false; }  // the board is not settled yet
    virtual bool IsMoveConveyorSuspended() const { return false; }  // no belt may move yet
    virtual bool IsHeldUp() const { return false; }                 // nor is it known when one may
};

}  // namespace QzMatch3
