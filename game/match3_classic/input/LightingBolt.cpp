#include "game/match3_classic/input/LightingBolt.h"

#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
Vec2 PlaceOf(const Slot& slot) { return slot.localPositionOfCenter() + slot.offsetPosition; }
Vec2 PlaceOfChip(const Slot& slot) { return slot.chip() ? slot.chip()->transform.localPosition : PlaceOf(slot); }
}  // namespace

void LightingBolt::Init(Slot& from, Slot& to) {
    startSlot = &from;
    endSlot = &to;
    Init(from.localPositionOfCenter(), to.localPositionOfCenter());
    SetSlotPositions(from.position, to.position);
}
void LightingBolt::Init(Vec2 localStart, Vec2 localEnd) {
    start = localStart;
    end = localEnd;
    isActive = true;
}
void LightingBolt::SetSlotPositions(IntVector2 from, IntVector2 to) {
    startSlotPosition = from;
    endSlotPosition = to;
    isSlotPositionsSet = true;
}

void LightingBolt::SetEndPosition(Vec2 position) {
    if (startSlot) end = position;
}
void LightingBolt::SetEndPositionFromLerp(float part) {
    if (endSlot) SetEndPosition(glm::mix(start, PlaceOf(*endSlot), glm::clamp(part, 0.f, 1.f)));
}
void LightingBolt::SetPositionFromSlots() {
    if (startSlot) start = PlaceOf(*startSlot);
    if (endSlot) end = PlaceOf(*endSlot);
}
void LightingBolt::SetPositionFromChips() {
    if (startSlot) start = PlaceOfChip(*startSlot);
    if (endSlot) end = PlaceOfChip(*endSlot);
}

engine::Ref<LightingBolt> BoltCollection::GetBoltEndingOnSlot(const Slot* slot) const {
    for (const auto& bolt : bolts)
        if (bolt && bolt->endSlot == slot) return bolt;
    return {};
}
void BoltCollection::AddUsedBolt(const engine::Ref<LightingBolt>& bolt) {
    if (bolt) std::erase(bolts, engine::Ref<LightingBolt>(bolt));
}
void BoltCollection::Clear() {
    DiscoBallAffector::RemoveFromGame(bolts);
    bolts.clear();
}

}  // namespace QzMatch3
