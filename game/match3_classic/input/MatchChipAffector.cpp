#include "game/match3_classic/input/MatchChipAffector.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

using engine::Vec2;
using Kind = LightingBolt::Kind;

void MatchChipAffector::Init(InitArguments initArguments) {
    arguments_ = std::move(initArguments);
    movedChip_ = arguments_.originSlot->chip();
    const bool isPlainSwap = arguments_.cameFromPositionSet && !arguments_.isCreatingPowerup;
    if (!isPlainSwap || !SwipeAffector::settings().ignoreBoltsWithoutPowerup) AddBolts();
    UpdateMoveBehaviour(0);
    PlaceBolts();
}

void MatchChipAffector::AddBolts() {
    for (Slot* slot : arguments_.matchingSlots) {
        AddBolt(arguments_.isCreatingPowerup ? Kind::Powerup : Kind::Chip, *arguments_.originSlot, *slot);
        for (const IntVector2 direction : IntVector2::upDownLeftRight) {
            Slot* beside = arguments_.game->GetSlot(slot->position + direction);
            if (beside && beside->isDestroyedByMatchingNextTo() && !arguments_.ShouldIgnore(beside))
                AddBolt(Kind::Chip, *slot, *beside).HideParticle();
        }
    }
}

Slot& MatchChipAffector::HolderOf(Slot& slot) const {
    return &slot == arguments_.originSlot && movedChip_ && movedChip_->slot ? *movedChip_->slot : slot;
}

void MatchChipAffector::UpdateMoveBehaviour(float part) {
    ShowBolts(!arguments_.cameFromPositionSet || part >= 1);
    if (!arguments_.cameFromPositionSet) return;
    const Vec2 from = arguments_.game->LocalPositionOfCenter(arguments_.cameFromPosition),
               to = arguments_.originSlot->localPositionOfCenter();
    part = glm::clamp(part, 0.f, 1.f);
    if (movedChip_) movedChip_->transform.localPosition = glm::mix(from, to, part);
    if (arguments_.otherChipToMove) arguments_.otherChipToMove->transform.localPosition = glm::mix(to, from, part);
}

void MatchChipAffector::ShowBolts(bool show) {
    for (const auto& bolt : bolts) bolt->isActive = show;
}

void MatchChipAffector::PlaceBolts() {
    for (const auto& bolt : bolts) {
        bolt->SetPositionFromChips();
        if (!movedChip_) continue;
        if (bolt->startSlot == arguments_.originSlot) bolt->SetStartPosition(movedChip_->transform.localPosition);
        if (bolt->endSlot == arguments_.originSlot) bolt->SetEndPosition(movedChip_->transform.localPosition);
    }
}

/// A chip may fall out of the match meanwhile, and is then no brighter than others.
void MatchChipAffector::SetBrightness(float brightness) {
    for (const engine::Ref<Chip>& chip : std::exchange(litChips_, {}))
        if (chip) chip->transform.SetBrightness(1);
    for (Slot* slot : arguments_.matchingSlots) {
        Chip* chip = HolderOf(*slot).chip();
        if (!chip) continue;
        chip->transform.SetBrightness(brightness);
        litChips_.push_back(chip);
    }
}

void MatchChipAffector::ApplyShake(Slot& slot, Vec2 way) const {
    const SwipeAffector::Settings& settings = SwipeAffector::settings();
    if (bolts.empty()) return;
    slot.offsetPosition +=
        Ripple(way == Vec2(0) ? Vec2(1, 0) : way, angle_, settings.phaseOffsetMult, settings.amplitude);
}

void MatchChipAffector::Update(float deltaTime) {
    const SwipeAffector::Settings& settings = SwipeAffector::settings();
    duration_ += deltaTime;
    angle_ += deltaTime * settings.angleSpeed;
    const float moved = Progress(duration_, settings.moveDuration);
    UpdateMoveBehaviour(moved < 1 ? settings.moveCurve.At(moved) : 1);

    const bool isWaiting = settings.offsetTillMoveEnd && moved < 1 && arguments_.cameFromPositionSet;
    for (Slot* matching : arguments_.matchingSlots) {
        Slot& slot = HolderOf(*matching);
        const Vec2 way = matching->localPositionOfCenter() - arguments_.originSlot->localPositionOfCenter();
        slot.offsetScale = Vec2(arguments_.isCreatingPowerup ? settings.createPowerupScale : settings.upScale);
        if (arguments_.isCreatingPowerup) {
            slot.offsetPosition = -Direction(way) * settings.pullOffset;
            if (matching == arguments_.originSlot) continue;
        }
        if (!isWaiting) ApplyShake(slot, way);
        if (slot.isSlotGravitySuspended()) slot.offsetPosition = {0, 0};
    }
    if (!isWaiting) SetBrightness(settings.brightness);
    PlaceBolts();
}

void MatchChipAffector::GiveLightingBoltsTo(Bolts& destinationBolts) {
    destinationBolts.insert(destinationBolts.end(), bolts.begin(), bolts.end());
    bolts.clear();
}

void MatchChipAffector::AddToInputAffectorExport(InputAffectorExport& inputAffector) {
    if (!arguments_.originSlot) return;
    SetBrightness(1);
    UpdateMoveBehaviour(1);
    PlaceBolts();
    ExportBolts(inputAffector, arguments_.originSlot);
}

void MatchChipAffector::Clear() {
    ChipAffectorBase::Clear();
    for (Slot* slot : arguments_.matchingSlots) Calm(HolderOf(*slot));
    SetBrightness(1);
}

}  // namespace QzMatch3
