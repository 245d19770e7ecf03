/*
 * Shows, starts, stops and empties the sparks and trails in its two lists, skipping empty entries;
 * emission concerns the particles alone.
 */
#include "game/match3_classic/input/PlayerInputFollower.h"

namespace QzMatch3 {

REGISTER(PlayerInputFollower)

void PlayerInputFollower::SetActive(bool active) {
    for (const auto& one : particles)
        if (one) one->SetActive(active);
    for (const auto& one : trails)
        if (one) one->SetActive(active);
}

void PlayerInputFollower::SetEmitting(bool isEmitting) {
    // The input calls this at each step, so a repeat ends here instead of calling Play again.
    if (std::exchange(isEmitting_, isEmitting) == isEmitting) return;
    for (const auto& one : particles)
        if (one) isEmitting ? one->Play() : one->Stop();
}

void PlayerInputFollower::Clear() {
    for (const auto& one : particles)
        if (one) one->Clear();
    for (const auto& one : trails)
        if (one) one->Clear();
}

}  // namespace QzMatch3
