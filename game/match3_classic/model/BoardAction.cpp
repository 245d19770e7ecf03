/*
 * Runs the actions of a board: the first update after a start calls Play() for a new routine, each
 * update steps it, and once it ends the manager drops the action and releases its locks.
 */
#include "game/match3_classic/model/BoardAction.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

void BoardAction::OnStart(ActionManager&) {
    isAlive = isStarted = true;
    isPlaying_ = false;
}
void BoardAction::OnUpdate(float time) {
    deltaTime = time;
    if (!isPlaying_) {
        isPlaying_ = true;
        routine_ = Play();
    }
    if (routine_.Step()) return;
    isPlaying_ = isAlive = false;
}

void BoardTimeAction::OnUpdate(float) { BoardAction::OnUpdate(game.board->currentDeltaTime); }

void ActionManager::AddActionAndRun(engine::Ref<BoardAction> action) {
    // Listed before it runs, so actions that it adds in turn come after it; `added` stays valid,
    // as std::list insertions and other erasures don't touch it.
    const auto added = actions_.insert(actions_.end(), action);
    if (!action->isStarted) action->OnStart(*this);
    if (action->isAlive) action->OnUpdate(0);
    if (!action->isAlive) Remove(added);
}

void ActionManager::OnUpdate(float deltaTime) {
    for (auto at = actions_.begin(); at != actions_.end();) {
        const engine::Ref<BoardAction> action = *at;
        if (!action->isStarted) action->OnStart(*this);
        if (action->isAlive) action->OnUpdate(deltaTime);
        if (action->isAlive)
            ++at;  // also to one that was added in this step
        else
            at = Remove(at);
    }
}

ActionManager::Actions::iterator ActionManager::Remove(Actions::iterator action) {
    // Holds the action past the erase, so that its locks can still be released.
    const engine::Ref<BoardAction> life = *action;
    action = actions_.erase(action);
    OnActionRemoved(*life);
    return action;
}

}  // namespace QzMatch3
