/*
 * Keeps the element's transform in step with its slot, advances its motion, and removes it once
 * the slot no longer requires it.
 */
#include "game/match3_classic/model/MovingElement.h"

#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

void MovingElement::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }
void MovingElement::OnUpdate(float deltaTime) {
    if (!slot) return;
    transform.slotOffsetPosition = slot->offsetPosition;
    transform.slotLocalScale = slot->offsetScale;
    // Until Travel returns true, the slot is not notified and the element is not removed.
    if (motion_.isActive() && !motion_.Travel(*this, deltaTime)) return;
    slot->OnSlotComponentMadeATransformChange(*this);
    if (!slot->isMovingElementRequired()) RemoveFromGame();
}

}  // namespace QzMatch3
