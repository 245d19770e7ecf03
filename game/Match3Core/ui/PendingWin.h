#pragma once
#include "engine/core/Fields.h"

namespace Match3Core {

/// What a won level still owes to the player while its show and its dialog go on. It is stored together with the new
/// level number, so that whoever closes the game meanwhile is paid at the next start, once.
struct PendingWin {
    FIELDS(PendingWin, engine::Record, coins, stars, pieces, isBeforeDialog)
    int coins = 0, stars = 0;
    std::map<int, int> pieces;    // what was removed, for the quests
    bool isBeforeDialog = false;  // the features beside the win dialog have not heard of the coins

    /// Calculates what the level in play pays as it stands (GameWinConfig has the result), and notes it.
    static void Keep(bool adDouble = false);
    void Store() const;
    static void Clear();  // it was paid in the ordinary way
    static void Pay();
};

}  // namespace Match3Core
