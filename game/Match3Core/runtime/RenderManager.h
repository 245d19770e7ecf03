#pragma once
#include <functional>
#include <vector>

#include "engine/core/Object.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

class Board;

/// All that is only seen. Rules post it and never wait for it; without a picture nothing of it runs, so nothing in it
/// may matter to the game.
class RenderManager {
public:
    static RenderManager& Instance();

    /// Whether somebody looks.
    bool shown = false;
    /// Runs at the start of the board's next step.
    template <class F> void AddMessageToRenderList(F&& show) {
        if (shown) pending_.emplace_back(std::forward<F>(show));
    }
    void RenderUpdate();
    void ClearData() { pending_.clear(); }

private:
    std::vector<std::function<void()>> pending_, current_;
};

/// Effects of the board, by the numbers of PoolType or the codes of pieces: `ShowEffect(PoolType::BeeHit, board, position, 2)`.
/// `position` is in the board's space. The effect goes back by itself after so many seconds.
/// Answers nothing while nobody looks, so guard what follows: `if (auto effect = ShowEffect(...))`.
engine::Ref<engine::Object> ShowEffect(int id, Board& board, engine::Vec3 position, float seconds, float angle = 0);
/// Plays a sound of the board by its clip's name.
void PlaySound(const char* name);

}  // namespace Match3Core
