#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace Match3Core {

/// The queue of all that is only seen or heard. Rules post it and never wait for it; while nobody looks nothing of it
/// runs, so nothing in it may matter to the game.
class RenderManager {
public:
    static RenderManager& Instance();

    bool shown = false;  // somebody looks
    /// Runs at the start of the board's next step.
    template <class F> void AddMessageToRenderList(F&& show) {
        if (shown) pending_.emplace_back(std::forward<F>(show));
    }
    void RenderUpdate();
    void ClearData() { pending_.clear(); }

private:
    std::vector<std::function<void()>> pending_, current_;
};

}  // namespace Match3Core
