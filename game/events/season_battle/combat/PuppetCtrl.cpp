/*
 * Holds a ragdoll kinematic until OpenPuppet stops the animator, which would otherwise keep posing
 * the body, and lets physics take over.
 */
#include "game/events/season_battle/combat/PuppetCtrl.h"

using namespace engine;

REGISTER(PuppetCtrl)

void PuppetCtrl::Begin() {
    if (ragdoll) ragdoll->mode = RagdollMode::Kinematic;
}

void PuppetCtrl::OpenPuppet() {
    if (!ragdoll) return;
    animator->SetEnabled(false);
    ragdoll->mode = RagdollMode::Active;
    ragdoll->mappingWeight = 1;
    ragdoll->pinWeight = 0;
    ragdoll->muscleWeight = 0.2f;
}
