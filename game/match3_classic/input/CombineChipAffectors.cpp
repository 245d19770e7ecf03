/*
 * Draws one slot towards its partner, which swells meanwhile, and keeps a bolt between them. Init
 * must come before the first Update, which uses both slots unchecked.
 */
#include "game/match3_classic/input/CombineChipAffectors.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

namespace {
SettingsPart<CombineChipAffectors::Settings> settings{&Match3Settings::combineChipAffectorSettings};
}

void CombineChipAffectors::Init(Slot& slot, Slot& mixSlot) {
    slot_ = &slot;
    mixSlot_ = &mixSlot;
    AddBolt(LightingBolt::Kind::Powerup, slot, mixSlot);
}

void CombineChipAffectors::Update(float deltaTime) {
    time_ += deltaTime;
    const float part = Progress(time_, settings->durationToGetClose);
    // By default, half the time brings it a quarter of the way and the partner to scale 1.1. The
    // clamp stops it at the partner if the setting exceeds 1.
    slot_->offsetPosition = (mixSlot_->localPositionOfCenter() - slot_->localPositionOfCenter()) *
                            glm::clamp(settings->normalizedClosePosition * part, 0.f, 1.f);
    mixSlot_->offsetScale = engine::Vec2(glm::mix(1.f, settings->maxScale, part));
    for (const auto& bolt : bolts) bolt->SetPositionFromSlots();
}

void CombineChipAffectors::Clear() {
    ChipAffectorBase::Clear();
    // Both are still null when Clear comes before any Init.
    for (Slot* slot : {slot_, mixSlot_})
        if (slot) Calm(*slot);
}

}  // namespace QzMatch3
