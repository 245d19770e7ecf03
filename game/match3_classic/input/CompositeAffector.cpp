/*
 * Turns the swiped slots of a move into a set of chip affectors and runs them as one. Init ends
 * the previous set, works out which slots to ignore and how long the preview must last, then picks
 * affectors for each swiped slot. While it runs, updates, locks and the release are passed on to
 * the whole set. At the end AddToSwitchSlotArguments hands bolts and affectors to the move, and
 * Clear ends the set.
 */
#include "game/match3_classic/input/CompositeAffector.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/AreaChipAffectors.h"
#include "game/match3_classic/input/CombineChipAffectors.h"
#include "game/match3_classic/input/DiscoChipAffectors.h"
#include "game/match3_classic/input/MatchChipAffector.h"
#include "game/match3_classic/input/PlayerInputSettings.h"

namespace QzMatch3 {

using SwipedSlot = CompositeAffector::SwipedSlot;
using Shape = BombChipAffector::PowerupType;

ChipType SwipedSlot::chipType() const { return slot->chip() ? slot->chip()->chipType : ChipType::Unknown; }

void SwipedSlot::SetMix(Slot& with) {
    mixSlot = &with;
    // Emptied first, so that no chip of an earlier pair stays in the mix.
    mixClass.Clear();
    mixClass.TryAdd(slot->chip());
    mixClass.TryAdd(with.chip());
}
void SwipedSlot::SetMatch(const Island* island) {
    // Without an island both fields are reset, so an earlier match doesn't linger.
    matchingSlots = island ? island->allSlots() : Slots();
    isCreatingPowerup = island && island->isCreatingPowerup();
}
void SwipedSlot::SetOtherChipMatch(const Slot* otherSlot, const Island* otherIsland) {
    // The other chip is moved along only when it makes no match of its own; otherwise the field
    // stays as it was.
    if (otherSlot && !otherIsland) otherChipToMove = otherSlot->chip();
}

// --- what is shown ---

namespace {
/// How long the player sees it, at least: great moves announce themselves.
float MinDurationOf(const SwipedSlot& swiped) {
    const SwipeAffector::Settings& swipe = SwipeAffector::settings();
    // The order decides: a disco ball counts as one even within a mix, and a mix comes before a
    // single powerup.
    if (swiped.chipType() == ChipType::DiscoBall) return DiscoBallAffector::settings().minDuration;
    if (swiped.isMix()) return swipe.minAffectorDurationMix;
    // Must stand before the general test for powerups, which would give the bomb a wait although
    // it shows no bolts.
    if (swiped.chipType() == ChipType::Bomb && PlayerInput::settings().disableBombLighting) return 0;
    if (swiped.isPowerup()) return SeekingMissleAffector::settings().minAffectorDuration;
    if (!swiped.isMatching()) return 0;
    return swiped.isCreatingPowerup ? swipe.minAffectorDurationPowerup : swipe.minAffectorDuration;
}
}  // namespace

template <class T> T& CompositeAffector::Add(const char* logLine) {
    if (logLine) engine::Log::Debug("{}", logLine);
    // Shared, because the move's export gets the same affectors at the end. The reference that is
    // returned stays good as long as the list holds its affector.
    const auto affector = std::make_shared<T>();
    chipAffectors_.push_back(affector);
    return *affector;
}

void CompositeAffector::Init(InitArguments arguments) {
    // Frees the slots of the previous set before a new one locks its own.
    Clear();
    initArguments_ = std::move(arguments);
    ignoreSlots_.clear();
    minAffectorDuration_ = 0;
    // A loop of its own, since AddMatch passes on the whole list of ignored slots: it must hold
    // those of both swiped slots before the first affector is made. The longest of the least
    // durations wins, so a plain match next to a powerup waits for the powerup.
    for (const SwipedSlot& swiped : initArguments_.swipedSlots) {
        ignoreSlots_.push_back(swiped.slot);
        ignoreSlots_.insert(ignoreSlots_.end(), swiped.matchingSlots.begin(), swiped.matchingSlots.end());
        minAffectorDuration_ = std::max(minAffectorDuration_, MinDurationOf(swiped));
    }
    for (const SwipedSlot& swiped : initArguments_.swipedSlots) {
        // Each swiped slot takes the first case that fits, so a powerup that also lies in a match
        // shows its area and not the match.
        if (swiped.isDiscoCombine)
            Add<DiscoChipAffector>("isDiscoCombine--DiscoChipAffector")
                .Init(*swiped.slot, *swiped.mixSlot, *initArguments_.game);
        else if (swiped.isMix())
            AddMix(swiped);
        else if (swiped.isPowerup())
            AddPowerup(swiped);
        else if (swiped.isMatching())
            AddMatch(swiped);
    }
    // Where a powerup is swapped and nothing matches, the two pieces slide all the same.
    const auto& swiped = initArguments_.swipedSlots;
    // One call is enough for both pieces, as the first swiped slot also carries the other chip to
    // move.
    if (swiped.size() == 2 && !swiped[0].isMatching() && !swiped[1].isMatching()) AddMatch(swiped[0]);
}

void CompositeAffector::AddPowerup(const SwipedSlot& swiped) {
    Match3Game& game = *initArguments_.game;
    Slot& slot = *swiped.slot;
    constexpr const char *bomb = "isPowerup--BombChipAffector", *line = "isPowerup--LineChipAffector";
    // The missile takes a plus of radius 1, at most 5 slots; the bomb a square of radius 2, at
    // most 25. Types without a case get no affector here.
    switch (swiped.chipType()) {
        case ChipType::SeekingMissle: return Add<BombChipAffector>(bomb).Init(slot, game, 1, true, Shape::Seeking);
        case ChipType::Bomb: return Add<BombChipAffector>(bomb).Init(slot, game, 2, false, Shape::Bomb);
        case ChipType::VerticalRocket: return Add<LineChipAffector>(line).Init(slot, game, IntVector2::up);
        case ChipType::HorizontalRocket: return Add<LineChipAffector>(line).Init(slot, game, IntVector2::right);
        default: return;
    }
}

/// Two powerups draw together, and show the area of what they make.
void CompositeAffector::AddMix(const SwipedSlot& swiped) {
    Match3Game& game = *initArguments_.game;
    const PlayerInput::MixClass& mix = swiped.mixClass;
    Slot& middle = *swiped.mixSlot;
    // Comes before the choice, so a mix without a case of its own still shows the two drawing
    // together.
    Add<CombineChipAffectors>().Init(*swiped.slot, middle);
    constexpr const char* bomb = "isMix--BombChipAffector";
    switch (mix.combineType()) {
        using enum PowerupCombines::CombineType;
        case DiscoBallSeekingMissle:
        case DiscoBallRocket:
        case DiscoBallBomb: {
            // Looked up by type and not by who was swiped, so it makes no difference which of the
            // two is the ball. These three cases need a ball in the mix, as the pointers are used
            // unchecked.
            const Chip &ball = *mix.GetChip(ChipType::DiscoBall), &other = *mix.GetOtherChip(ChipType::DiscoBall);
            return Add<DiscoChipCombineWithPowerupAffector>("isMix--DiscoChipCombineWithPowerupAffector")
                .Init(*ball.lastConnectedSlot, *other.lastConnectedSlot, other.chipType,
                      game.SlotsThatCanParticipateInDiscoBallAffectedArea(game.BestItemColorForDiscoBomb(true), true));
        }
        case DoubleRocket:
        case RocketBomb: {
            // Two rockets give radius 0, one row and one column; a rocket with a bomb gives 1,
            // three of each.
            const int radius = mix.CountOfType(ChipType::HorizontalRocket, ChipType::VerticalRocket) == 2 ? 0 : 1;
            return Add<PowerCrossChipAffector>("isMix--PowerCrossChipAffector").Init(middle, game, radius);
        }
        // Radius 3 makes a square of up to 7 by 7 slots.
        case DoubleBomb: return Add<BombChipAffector>(bomb).Init(middle, game, 3, false, Shape::Block);
        case RocketSeekingMissle:
        case BombSeekingMissle: return Add<BombChipAffector>(bomb).Init(middle, game, 1, true, Shape::Seeking);
        default: return;
    }
}

void CompositeAffector::AddMatch(const SwipedSlot& swiped) {
    Add<MatchChipAffector>().Init({.cameFromPositionSet = true,
                                   .cameFromPosition = swiped.cameFromPosition,
                                   .otherChipToMove = swiped.otherChipToMove,
                                   .game = initArguments_.game,
                                   .originSlot = swiped.slot,
                                   .isCreatingPowerup = swiped.isCreatingPowerup,
                                   .matchingSlots = swiped.matchingSlots,
                                   .ignoreSlots = ignoreSlots_});
}

// --- while it runs ---

bool CompositeAffector::canFinish() const {
    // A single affector that isn't ready holds up the move; with none in the list, only the base
    // class decides.
    return AffectorBase::canFinish() &&
           std::all_of(chipAffectors_.begin(), chipAffectors_.end(), [](const auto& one) { return one->canFinish(); });
}

bool CompositeAffector::wantsToEnd() const {
    const SwipeAffector::Settings& swipe = SwipeAffector::settings();
    const auto& swiped = initArguments_.swipedSlots;
    // A mix is never ended by the time limit, however long the finger stays down.
    return swipe.hasMaxAffectorDuration && affectorDuration > swipe.maxMaxAffectorDuration &&
           std::none_of(swiped.begin(), swiped.end(), [](const SwipedSlot& one) { return one.isMix(); });
}

// Each affector remembers its own lifted locks, so the set must not change between this call and
// ApplyLocks, or some would not be put back.
void CompositeAffector::ReleaseLocks() {
    for (const auto& affector : chipAffectors_) affector->ReleaseLocks();
}
void CompositeAffector::ApplyLocks() {
    for (const auto& affector : chipAffectors_) affector->ApplyLocks();
}

void CompositeAffector::OnUpdate(const PlayerInput::AffectorUpdateParams& updateParams) {
    affectorDuration += updateParams.deltaTime;
    for (const auto& affector : chipAffectors_) affector->Update(updateParams.deltaTime);
}

// --- its end ---

void CompositeAffector::OnReleased() {
    for (const auto& affector : chipAffectors_) affector->OnReleased();
}

void CompositeAffector::AddToSwitchSlotArguments(SwitchSlotsArguments& arguments) {
    AffectorBase::AddToSwitchSlotArguments(arguments);
    // The bolts travel inside the affector export below, so those in the plain list are dropped.
    arguments.bolts.clear();
    for (const auto& affector : chipAffectors_) {
        // Lines and crosses give their bolts away here; those of a bomb stay with it until its
        // Clear.
        affector->AddToInputAffectorExport(*arguments.affectorExport());
        arguments.affectorExport()->AddChipAffector(affector);
    }
}

void CompositeAffector::Clear() {
    affectorDuration = 0;
    // The member is empty before the first affector is cleared, and a second call finds nothing to
    // do, so Init can call this every time. Affectors that the export still holds outlive the
    // list.
    for (const auto& affector : std::exchange(chipAffectors_, {})) affector->Clear();
}

}  // namespace QzMatch3
