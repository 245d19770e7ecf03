/*
 * Looks up the boards of a stage by position or by game, and adds up a number over all of them.
 */
#include "game/match3_classic/screen/StageState.h"

#include <numeric>

namespace QzMatch3 {

GameProgress* StageState::currentGameProgress() {
    // Null for an empty list, and also once the index has moved past the last board.
    return currentGameProgressIndex < gameProgressList.size() ? &gameProgressList[currentGameProgressIndex] : nullptr;
}

int StageState::Sum(int (*of)(const Match3Game&)) const {
    // Each entry must have its game, for it is dereferenced here.
    return std::accumulate(gameProgressList.begin(), gameProgressList.end(), 0,
                           [&](int sum, const GameProgress& board) { return sum + of(*board.game); });
}

GameProgress* StageState::GameProgressForGame(const engine::Ref<Match3Game>& game) {
    const auto found =
        std::ranges::find_if(gameProgressList, [&](const GameProgress& one) { return one.game == game; });
    return found == gameProgressList.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
