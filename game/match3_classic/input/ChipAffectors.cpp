/*
 * Affectors that live from constructor to destructor: the first locks slots and adds bolts of no
 * length, the second takes the bolts out and puts slots and chips back. In between, Update works
 * out growth, places and scales from the time that has gone by. The base class remembers which
 * slots Shake has pushed; what a derived class changes in other ways, its own destructor must
 * undo.
 */
#include "game/match3_classic/input/ChipAffectors.h"

#include "engine/core/Ease.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
struct RippleSettings {
    FIELDS(RippleSettings, engine::Record, outDuration, angleSpeed, phaseOffsetMult, amplitude)
    float outDuration = 0.12f;  // of a bolt
    float angleSpeed = 0.55f, phaseOffsetMult = 0.012f, amplitude = 0.03f;
};
struct SwipeSettings {
    FIELDS(SwipeSettings, engine::Record, upScale, createPowerupScale, pullOffset, moveDuration, moveCurve, brightness)
    float upScale = 1.08f, createPowerupScale = 0.95f, pullOffset = 0.12f, moveDuration = 0.12f, brightness = 1.25f;
    engine::Curve moveCurve = engine::Ease::OutQuad;
};
struct CombineSettings {
    FIELDS(CombineSettings, engine::Record, durationToGetClose, maxScale, normalizedClosePosition)
    float durationToGetClose = 0.2f, maxScale = 1.2f, normalizedClosePosition = 0.5f;
};
// Named for the missile, yet the area, match and disco affectors all take their ripple from here,
// so a change shows in each of them.
SettingsPart<RippleSettings> ripple{"seekingMissleAffectorSettings"};
SettingsPart<SwipeSettings> swipe{"swipeAffectorSettings"};
SettingsPart<CombineSettings> combine{"combineChipAffectorSettings"};
constexpr float kDiscoDelay = 0.4f;  // until the last of a disco ball's bolts

// Falls back to a sideways way, so that a slot right at the centre of a ripple still shivers.
Vec2 Direction(Vec2 way) { return glm::length(way) > 1e-5f ? glm::normalize(way) : Vec2(1, 0); }
}  // namespace

// Runs after the destructor of the derived class, so offsets that Shake has touched are zeroed
// last.
ChipAffectorBase::~ChipAffectorBase() {
    for (const Bolt& bolt : bolts_) bolt.view->RemoveFromGame();
    for (Slot* slot : shaken_) slot->offsetPosition = {0, 0};
}

// The bolt is shown with both ends at its start; its real end is kept beside it for GrowBolt to
// move towards.
void ChipAffectorBase::AddBolt(Vec2 start, Vec2 end) { bolts_.push_back({game.show.Bolt(start, start), end}); }

void ChipAffectorBase::Shake(Slot& slot, Vec2 from, float strength) {
    const Vec2 way = slot.localPositionOfCenter() - from;
    const float phase = glm::degrees(glm::dot(way, way) * ripple->phaseOffsetMult + time * ripple->angleSpeed);
    // Each slot is noted once, however many frames it shakes, so that the destructor can find it.
    if (std::find(shaken_.begin(), shaken_.end(), &slot) == shaken_.end()) shaken_.push_back(&slot);
    slot.offsetPosition += Direction(way) * (strength * ripple->amplitude * std::sin(phase));
}

AreaChipAffector::AreaChipAffector(Match3Game& game, const Slot& from, const Slots& area, bool hasBolts)
    : ChipAffectorBase(game), slots(area), origin(from.localPositionOfCenter()) {
    lock.LockSlots(slots);
    if (hasBolts)
        for (const Slot* slot : slots) AddBolt(origin, slot->localPositionOfCenter());
}

void AreaChipAffector::Update(float deltaTime) {
    time += deltaTime;
    // With the default 0.12 seconds, a bolt is half out after 0.06; GrowBolt clamps whatever lies
    // beyond.
    for (size_t i = 0; i < BoltCount(); ++i) GrowBolt(i, time / ripple->outDuration);
    for (Slot* slot : slots) Shake(*slot, origin);
}

/// Bolts run along each row and column, from where it crosses the middle.
PowerCrossChipAffector::PowerCrossChipAffector(Match3Game& game, const Slot& from, int radius)
    : AreaChipAffector(game, from, game.GetCross(from.position, radius), false) {
    // With radius 1 this makes up to 12 bolts: two axes, three lines each, two ways. Where no last
    // slot is found, that way gets none.
    for (const IntVector2 along : {IntVector2::right, IntVector2::up})
        for (int row = -radius; row <= radius; ++row) {
            const IntVector2 middle = from.position + (along.x ? IntVector2{0, row} : IntVector2{row, 0});
            for (const IntVector2 way : {along, -along})
                if (const Slot* last = game.LastSlotOnDirection(game.FirstSlotOnDirection(middle, way), way))
                    AddBolt(game.LocalPositionOfCenter(middle), last->localPositionOfCenter());
        }
}

// The swap has not been made yet, so the moving chip is taken from the slot it came from. The
// other stays null unless it moves too, and Place then passes over it.
MatchChipAffector::MatchChipAffector(Match3Game& game, Slot& originSlot, Slot& cameFrom, bool isOtherMoving,
                                     Slots matchingSlots, bool isCreatingPowerup)
    : ChipAffectorBase(game),
      originSlot_(originSlot),
      cameFrom_(cameFrom),
      chip_(cameFrom.chip()),
      other_(isOtherMoving ? originSlot.chip() : nullptr),
      matchingSlots_(std::move(matchingSlots)),
      isCreatingPowerup_(isCreatingPowerup) {
    lock.LockSlots(matchingSlots_);
}

MatchChipAffector::~MatchChipAffector() {
    // Sends both chips home, as the move itself has not happened.
    Place(0);
    for (Slot* slot : matchingSlots_) {
        slot->offsetScale = {1, 1};
        if (slot->chip()) slot->chip()->transform.brightness = 1;
    }
}

void MatchChipAffector::Place(float part) {
    const Vec2 from = cameFrom_.localPositionOfCenter(), to = originSlot_.localPositionOfCenter();
    if (chip_) chip_->transform.localPosition = glm::mix(from, to, part);
    if (other_) other_->transform.localPosition = glm::mix(to, from, part);
}

void MatchChipAffector::Update(float deltaTime) {
    time += deltaTime;
    // Halfway through the time, the default curve has already covered three quarters of the way.
    const float part = std::min(time / swipe->moveDuration, 1.f);
    Place(swipe->moveCurve.At(part));
    if (part < 1) return;  // first the chips arrive
    const Vec2 origin = originSlot_.localPositionOfCenter();
    for (Slot* slot : matchingSlots_) {
        if (slot == &originSlot_) continue;  // its chip is still in the other slot
        slot->offsetScale = Vec2(isCreatingPowerup_ ? swipe->createPowerupScale : swipe->upScale);
        // The pull is set before Shake adds to it; the other way round it would wipe out the
        // ripple. Shake also notes the slot, and only so does the base destructor undo the pull.
        if (isCreatingPowerup_)
            slot->offsetPosition = Direction(origin - slot->localPositionOfCenter()) * swipe->pullOffset;
        if (slot->chip()) slot->chip()->transform.brightness = swipe->brightness;
        Shake(*slot, origin);
    }
}

CombineChipAffectors::CombineChipAffectors(Match3Game& game, Slot& slot, Slot& mixSlot)
    : ChipAffectorBase(game), slot_(slot), mixSlot_(mixSlot) {
    AddBolt(slot.localPositionOfCenter(), mixSlot.localPositionOfCenter());
}
// These changes don't go through Shake, so the base destructor knows nothing of them.
CombineChipAffectors::~CombineChipAffectors() {
    slot_.offsetPosition = {0, 0};
    mixSlot_.offsetScale = {1, 1};
}

void CombineChipAffectors::Update(float deltaTime) {
    time += deltaTime;
    const float part = std::min(time / combine->durationToGetClose, 1.f);
    // This bolt doesn't grow: it has its full length from the first update, between the places
    // where both slots stood at the start.
    GrowBolt(0, 1);
    slot_.offsetPosition =
        (mixSlot_.localPositionOfCenter() - slot_.localPositionOfCenter()) * (combine->normalizedClosePosition * part);
    mixSlot_.offsetScale = Vec2(1 + (combine->maxScale - 1) * part);
}

// The partner is passed as the slot that moves, so it is drawn towards the origin and not the
// reverse. Bolts are added in the order of slots_, and Update relies on equal indices.
DiscoChipAffector::DiscoChipAffector(Match3Game& game, Slot& origin, Slot& other, const Slots& slots)
    : ChipAffectorBase(game), slots_(slots), origin_(origin.localPositionOfCenter()), pull_(game, other, origin) {
    lock.LockSlots(slots_);
    for (const Slot* slot : slots_) AddBolt(origin_, slot->localPositionOfCenter());
    game.Play(SFXType::DiscoBallElectricity);
}

void DiscoChipAffector::Update(float deltaTime) {
    time += deltaTime;
    pull_.Update(deltaTime);
    for (size_t i = 0; i < slots_.size(); ++i) {
        // The starts are spread over the delay: with 8 slots, number 4 begins after 0.2 seconds
        // and the last after 0.35. Without slots the loop doesn't run, so nothing is divided by
        // zero.
        const float since = time - kDiscoDelay * float(i) / float(slots_.size());
        if (since <= 0) continue;
        GrowBolt(i, since / ripple->outDuration);
        Shake(*slots_[i], origin_);
    }
}

}  // namespace QzMatch3
