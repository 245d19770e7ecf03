#pragma once

#include <functional>

/// Takes over the account's newer copy while the game runs. Behind the curtain the garage goes, the records are
/// replaced, the features set themselves up as at login, and the garage comes anew: so nothing shows what was before.
class GarageRestore {
public:
    /// A copy waits, and the player is in the middle of nothing that it would break off.
    static bool IsDue();
    static void Run(std::function<void()> done);
};
