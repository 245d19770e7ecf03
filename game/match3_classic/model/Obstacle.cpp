/*
 * Holds the shared helpers of obstacles and blockers: placing them at the centre of their slot,
 * counting for goals, and giving sound, vibration and particles.
 */
#include "game/match3_classic/model/Obstacle.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

void Obstacle::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }

void Blocker::CountForGoal(SlotDestroyParams& params) {
    // Without an active goal for this kind the hit leaves goalsCollected as it is.
    GoalBase* goal = game().goals.GetActiveGoal({kind});
    if (!goal) return;
    ++params.goalsCollected;
    game().OnPickupGoal({goal, &params});
}
void Blocker::Feel(SFXType sound, int variation) {
    game().Vibrate();
    game().Play(sound, variation);
}
void Blocker::Burst() {
    // Particles are placed by the slot, so a piece that has left its slot shows none.
    if (slot)
        game().show.CreateParticles(PositionType::BoxDestroy, slot->localPositionOfCenter(), kind, ItemColor::Unknown,
                                    level);
}
void Blocker::Follow(const SlotComponent& component) {
    transform.localPosition = component.transform.localPosition;
    transform.slotOffsetPosition = component.transform.slotOffsetPosition;
}
bool Blocker::HoldsPickup() const { return slot && slot->chip() && slot->chip()->isPickupElement(); }

}  // namespace QzMatch3
