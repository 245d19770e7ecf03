#include "game/match3_classic/input/DiscoChipAffectors.h"

#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
const DiscoBallAffector::Settings& settings() { return DiscoBallAffector::settings(); }

SlotDestroyParams HitOfTheBall() {
    return {.isHitByBomb = true, .bombType = ChipType::DiscoBall, .isBombAllowingNeighbourDestroy = true};
}
}  // namespace

// --- what they share ---

float DiscoAffectorBase::DistanceLight::GetCurrentIntensity(const LightSlotComponent&) const {
    return intensityMult * settings().lightIntensity;
}

void DiscoAffectorBase::Begin(Slot& origin, Slot* other, const Slots& slots) {
    Clear();
    originSlot = &origin;
    otherSlot = other;
    time = timeActive_ = distanceLight_->intensityMult = 0;
    globalLock.LockSlots(slots);
    Slots affectedSlots = slots;
    if (other) affectedSlots.push_back(other);
    for (Slot* slot : affectedSlots) {
        slot->light.AddLight(distanceLight_);
        LightingBolt& bolt = AddBolt(LightingBolt::Kind::Powerup, origin, *slot);
        bolt.SetEndPositionFromLerp(0);
        const float delay = settings().delayTime * float(boltSlots.size()) / float(affectedSlots.size());
        boltSlots.push_back({.delay = delay, .slot = slot, .bolt = &bolt});
    }
}

void DiscoAffectorBase::ShowSaucer(ChipType chipType, ItemColor itemColor) {
    Match3Game& game = originSlot->game;
    if (game.isHudEnabled())
        saucerBehaviour_ =
            PieceFactories::CreateFlyingSaucer(game, originSlot->localPositionOfCenter(), chipType, itemColor);
}

void DiscoAffectorBase::Update(float deltaTime) {
    UpdateIntensity(deltaTime);
    angle_ += deltaTime * settings().angleSpeed;
    for (BoltSlot& boltSlot : boltSlots) {
        boltSlot.bolt->isActive = time >= boltSlot.delay;
        if (!boltSlot.bolt->isActive) continue;
        // A move waits for these bolts, so they must arrive also when they are given no time.
        const float part = settings().outDuration > 0 ? Progress(time - boltSlot.delay, settings().outDuration) : 1;
        boltSlot.bolt->SetEndPositionFromLerp(part);
        if (part >= 1) OnReached(boltSlot);
        Shake(*boltSlot.slot, deltaTime);
    }
    UpdateCombine(deltaTime);
}

void DiscoAffectorBase::UpdateIntensity(float deltaTime) {
    timeActive_ += deltaTime;
    const float part = Progress(timeActive_, settings().timeToFullIntensity);
    distanceLight_->intensityMult = settings().intensityCurve.IsSet() ? settings().intensityCurve.At(part) : part;
}

/// The slot follows the ripple softly, and its spring goes on from there.
void DiscoAffectorBase::Shake(Slot& slot, float deltaTime) const {
    const Vec2 target = Ripple(slot.localPositionOfCenter() - originSlot->localPositionOfCenter(), angle_,
                               settings().phaseOffsetMult, settings().amplitude);
    slot.offsetPosition = slot.prevOffsetPosition =
        glm::mix(slot.prevOffsetPosition, target, glm::clamp(settings().displacePull * deltaTime, 0.f, 1.f));
    slot.positionIntegrator.SetPosition(slot.offsetPosition);
    slot.offsetScale = {1, 1};
}

void DiscoAffectorBase::UpdateCombine(float deltaTime) {
    time += deltaTime;
    if (!otherSlot) return;
    const float part = Progress(time, settings().durationToGetClose);
    otherSlot->offsetPosition = (originSlot->localPositionOfCenter() - otherSlot->localPositionOfCenter()) *
                                glm::clamp(settings().normalizedClosePosition * part, 0.f, 1.f);
    originSlot->offsetScale = Vec2(glm::mix(1.f, settings().maxScale, part));
}

void DiscoAffectorBase::Clear() {
    ChipAffectorBase::Clear();
    for (const BoltSlot& boltSlot : std::exchange(boltSlots, {})) {
        LightSlotComponent& light = boltSlot.slot->light;
        light.RemoveLight(distanceLight_);
        light.AddLight(distanceLight_->GetCurrentIntensity(light));  // which fades
        Calm(*boltSlot.slot);
    }
    if (originSlot) Calm(*originSlot);
    if (saucerBehaviour_) saucerBehaviour_->RemoveFromGame();
}

// --- with a colour ---

void DiscoChipAffector::Init(Slot& origin, Slot& other, Match3Game& game) {
    const ItemColor itemColor = other.chip()->itemColor;
    Slots slots = game.SlotsThatCanParticipateInDiscoBallAffectedArea(itemColor, false);
    std::erase(slots, &other);
    SetUp(origin, &other, slots, itemColor);
}

void DiscoChipAffector::SetUp(Slot& origin, Slot* other, const Slots& slots, ItemColor itemColor) {
    Begin(origin, other, slots);
    for (BoltSlot& boltSlot : boltSlots) {
        for (const IntVector2 direction : IntVector2::upDownLeftRight) {
            Slot* beside = origin.game.GetSlot(boltSlot.slot->position + direction);
            if (!beside || !beside->isDestroyedByMatchingNextTo()) continue;
            LightingBolt& bolt = AddBolt(LightingBolt::Kind::Chip, *boltSlot.slot, *beside);
            bolt.SetPositionFromSlots();
            bolt.HideParticle();
            boltSlot.neighbourBolts.push_back(&bolt);
        }
        SetActive(boltSlot.neighbourBolts, false);
    }
    ShowSaucer(ChipType::Chip, itemColor);
    origin.game.Play(SFXType::DiscoBallElectricity);
}

void DiscoChipAffector::SetActive(const Bolts& list, bool active) {
    for (const auto& bolt : list) bolt->isActive = active;
}

// --- with a powerup ---

void DiscoChipCombineWithPowerupAffector::Init(Slot& origin, Slot& powerupSlot, ChipType bombType, const Slots& slots) {
    bombType_ = bombType;
    timeOfRelease_.reset();
    globalLock.SuspendAll();
    Begin(origin, &powerupSlot, slots);
    for (BoltSlot& boltSlot : boltSlots) {
        boltSlot.bolt->HideParticle();
        boltSlot.shouldReplace = boltSlot.slot != &powerupSlot && boltSlot.slot != &origin;
    }
    ShowSaucer(bombType, ItemColor::Uncolored);
}

/// Under a finger that stayed, all bolts are there; their chips still turn one after the other.
void DiscoChipCombineWithPowerupAffector::OnReached(BoltSlot& boltSlot) {
    if (!boltSlot.shouldReplace || boltSlot.isReplaced || !timeOfRelease_) return;
    if (time - *timeOfRelease_ < boltSlot.delay * 0.5f) return;
    boltSlot.isReplaced = true;
    ReplaceChipWithPowerup(boltSlot);
}

void DiscoChipCombineWithPowerupAffector::ReplaceChipWithPowerup(BoltSlot& boltSlot) const {
    Slot& slot = *boltSlot.slot;
    Match3Game& game = slot.game;
    if (slot.chip()) slot.chip()->RemoveFromGameWithPickupGoal(HitOfTheBall());
    const ChipType powerup = !IsRocket(bombType_)            ? bombType_
                             : game.RandomRange(0, 100) < 50 ? ChipType::VerticalRocket
                                                             : ChipType::HorizontalRocket;
    boltSlot.action = game.board->actionManager.Add<CreatePowerupAction>(
        game, CreatePowerupAction::CreateParams{slot.position, powerup});
}

bool DiscoChipCombineWithPowerupAffector::canFinish() const {
    return std::none_of(boltSlots.begin(), boltSlots.end(), [](const BoltSlot& one) {
        return one.shouldReplace && (one.isNotReplaced() || (one.action && one.action->isAlive));
    });
}

void DiscoChipCombineWithPowerupAffector::AddToInputAffectorExport(InputAffectorExport& inputAffector) {
    ExecuteAction::InitArguments arguments{originSlot, otherSlot, {}};
    for (const BoltSlot& boltSlot : boltSlots)
        if (boltSlot.shouldReplace) arguments.boltSlots.push_back(boltSlot.slot);
    inputAffector.AddAction(std::make_shared<ExecuteAction>(std::move(arguments)));
}

void DiscoChipCombineWithPowerupAffector::ExecuteAction::Execute() {
    Slot &origin = *initArguments_.originSlot, &partner = *initArguments_.powerupSlot;
    const engine::Ref<Chip> ball = origin.chip();
    if (ball) ball->RemoveFromSlot();
    SlotDestroyParams hit = HitOfTheBall();
    hit.isHavingCarpet = origin.canCarpetSpreadFromHere() || partner.canCarpetSpreadFromHere();
    partner.OnDestroySlot(hit);
    for (size_t i = 0; i < initArguments_.boltSlots.size(); ++i) {
        hit.activationDelay = settings().activationDelay * float(i);
        initArguments_.boltSlots[i]->OnDestroySlot(hit);
    }
    if (ball) origin.game.board->actionManager.Add<DestroyChipActionGrow>(*ball, origin);
}

}  // namespace QzMatch3
