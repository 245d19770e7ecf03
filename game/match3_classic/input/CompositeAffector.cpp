#include "game/match3_classic/input/CompositeAffector.h"

namespace QzMatch3 {

namespace {
/// How long the player sees what will happen, at least. Moves follow the finger closely; great ones announce
/// themselves.
struct AffectorTimes {
    FIELDS(AffectorTimes, engine::Record, minAffectorDuration, minAffectorDurationPowerup, minAffectorDurationMix,
           minDurationDisco, minDurationTap, hasMaxAffectorDuration, maxMaxAffectorDuration)
    float minAffectorDuration = 0.13f, minAffectorDurationPowerup = 0.18f, minAffectorDurationMix = 0.35f,
          minDurationDisco = 0.6f, minDurationTap = 0.12f;
    bool hasMaxAffectorDuration = true;  // the finger need not be lifted
    float maxMaxAffectorDuration = 0.3f;
};
SettingsPart<AffectorTimes> times{"affectorTimes"};

bool IsPowerup(const Slot& slot) { return slot.chip() && slot.chip()->isPowerup(); }
}  // namespace

void CompositeAffector::Clear() {
    chipAffectors_.clear();
    time_ = minAffectorDuration_ = 0;
    isMix_ = false;
}

void CompositeAffector::Update(float deltaTime) {
    time_ += deltaTime;
    for (const auto& affector : chipAffectors_) affector->Update(deltaTime);
}

bool CompositeAffector::wantsToEnd() const {
    return times->hasMaxAffectorDuration && !isMix_ && time_ > times->maxMaxAffectorDuration && canFinish();
}

void CompositeAffector::AddPowerup(Match3Game& game, Slot& slot, const Slot& place) {
    const ChipType kind = slot.chip()->chipType;
    if (IsRocket(kind))
        Add<LineChipAffector>(game, place, kind);
    else if (kind != ChipType::DiscoBall)
        Add<BombChipAffector>(game, place, game.GetAreaOfEffect(kind, place.position));
}

void CompositeAffector::ShowTap(Match3Game& game, Slot& slot) {
    Clear();
    minAffectorDuration_ = times->minDurationTap;
    if (IsPowerup(slot)) AddPowerup(game, slot, slot);
}

void CompositeAffector::ShowSwap(Match3Game& game, Slot& first, Slot& second, const Island* atSecond,
                                 const Island* atFirst) {
    Clear();
    const auto isDisco = [](const Slot& slot) { return slot.chip() && slot.chip()->chipType == ChipType::DiscoBall; };
    if (IsPowerup(first) && IsPowerup(second)) return AddMix(game, first, second);
    if (isDisco(first) || isDisco(second)) {
        Slot &ball = isDisco(first) ? first : second, &other = isDisco(first) ? second : first;
        Add<DiscoChipAffector>(game, ball, other, game.SlotsInDiscoBallDestroy(other.chip()->itemColor, false));
        minAffectorDuration_ = times->minDurationDisco;
        isMix_ = true;
        return;
    }
    minAffectorDuration_ = times->minAffectorDuration;
    const auto addMatch = [&](Slot& place, Slot& from, const Island* island, const Island* otherIsland) {
        const bool isCreating = island && island->isCreatingPowerup();
        if (isCreating) minAffectorDuration_ = std::max(minAffectorDuration_, times->minAffectorDurationPowerup);
        if (island || !otherIsland)
            Add<MatchChipAffector>(game, place, from, !otherIsland, island ? island->allSlots() : Slots(), isCreating);
    };
    addMatch(second, first, atSecond, atFirst);
    if (atFirst && atFirst != atSecond) addMatch(first, second, atFirst, atSecond);
    if (IsPowerup(first)) AddPowerup(game, first, second);
    if (IsPowerup(second)) AddPowerup(game, second, first);
}

/// Two powerups draw together, and show the area of what they make.
void CompositeAffector::AddMix(Match3Game& game, Slot& first, Slot& second) {
    isMix_ = true;
    minAffectorDuration_ = times->minAffectorDurationMix;
    Add<CombineChipAffectors>(game, first, second);
    const ChipType kinds[] = {first.chip()->chipType, second.chip()->chipType};
    const auto count = [&](auto is) { return std::count_if(std::begin(kinds), std::end(kinds), is); };
    const auto countOf = [&](ChipType kind) { return count([&](ChipType one) { return one == kind; }); };
    const auto rockets = count([](ChipType one) { return IsRocket(one); }), missiles = countOf(ChipType::SeekingMissle),
               bombs = countOf(ChipType::Bomb);
    if (countOf(ChipType::DiscoBall) == 1) {
        Slot &ball = kinds[0] == ChipType::DiscoBall ? first : second, &other = &ball == &first ? second : first;
        chipAffectors_.clear();
        Add<DiscoChipAffector>(game, ball, other,
                               game.SlotsInDiscoBallDestroy(game.BestItemColorForDiscoBomb(true), true));
        minAffectorDuration_ = times->minDurationDisco;
    } else if (missiles == 1) {
        Add<BombChipAffector>(game, second, game.GetSeekingMissleArea(second.position));
    } else if (rockets) {
        Add<PowerCrossChipAffector>(game, second, rockets == 2 ? 0 : 1);
    } else if (bombs == 2) {
        Add<BombChipAffector>(game, second, game.GetArea(second.position, 3));
    }
}

}  // namespace QzMatch3
