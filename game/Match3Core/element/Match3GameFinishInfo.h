#pragma once

namespace Match3Core {

/// How a level ended.
struct Match3GameFinishInfo {
    bool isWin = false;
    int passedLevel = 0;
    int playedMoves = 0;  // with the leftover moves that became special pieces
    int collectCoins = 0;
    int levelHard = 0;
    bool haveOperation = false;  // of a lost level: the player did something
};

}  // namespace Match3Core
