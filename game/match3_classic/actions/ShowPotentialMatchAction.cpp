#include "game/match3_classic/actions/ShowPotentialMatchAction.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<ShowPotentialMatchAction::Settings> show{"showPotentialMatchesSettings"};
}

ShowPotentialMatchAction::Settings& ShowPotentialMatchAction::settings() { return *show; }

ShowPotentialMatchAction::ShowPotentialMatchTimes ShowPotentialMatchAction::Settings::GetPotentialTimesAction(
    ShowPotentialMatchSetting setting, bool hasPowerupCombines, int userMoves) const {
    const auto pick = [&](const auto& from) {
        return hasPowerupCombines
                   ? ShowPotentialMatchTimes{from.idleTimeBeforePowerupCombine, from.boardIdleTimeBeforePowerupCombine}
                   : ShowPotentialMatchTimes{from.idleTimeBeforeShowMatch, from.boardIdleTimeBeforeShowMatch};
    };
    for (const ShowSettingsModifier& modifier : showSettingsModifiers) {
        if (modifier.setting != setting) continue;
        ShowPotentialMatchTimes times = pick(modifier);
        if (!modifier.useMaxTime) return times;
        const float part = modifier.userMovesBeforeMaxTime
                               ? std::min(float(userMoves) / float(modifier.userMovesBeforeMaxTime), 1.f)
                               : 0;
        return {glm::mix(times.idleTimeBeforeShowMatch, modifier.idleTimeBeforeShowMatchMax, part),
                glm::mix(times.boardIdleTimeBeforeShowMatch, modifier.boardIdleTimeBeforeShowMatchMax, part)};
    }
    return pick(*this);
}

ShowPotentialMatchAction::ShowPotentialMatchAction(Match3Game& game, const PotentialMatch& match)
    : game(game), userMoveWhenShow(game.board->userMovesCount), stayInfiniteTime(false) {
    const auto addPair = [&](const Slot* from, const Slot* to) {
        Add(from->position, to ? to->position : from->position);
        if (to) Add(to->position, to->position);
    };
    if (match.powerupCombine) addPair(match.powerupCombine->powerupSlot, match.powerupCombine->exchangeSlot);
    if (match.powerupActivation) addPair(match.powerupActivation->powerupSlot, match.powerupActivation->exchangeSlot);
    if (!match.potentialMatch) return;
    for (const auto& set : match.potentialMatch->slotsSets)
        for (const IntVector2 position : set.sameColorSlots()) Add(position, position);
    Add(match.potentialMatch->swipeSlot, match.potentialMatch->positionOfSlotMissingForMatch());
}

ShowPotentialMatchAction::ShowPotentialMatchAction(Match3Game& game,
                                                   const LevelDefinition::TutorialMatch& tutorialMatch)
    : game(game), userMoveWhenShow(game.board->userMovesCount), stayInfiniteTime(true) {
    for (const IntVector2 position : tutorialMatch.matchingSlots)
        if (!(position == tutorialMatch.exchangeSlot)) Add(position, position);
    Add(tutorialMatch.slotToSwipe, tutorialMatch.exchangeSlot);
}

/// Each slot once; what nudges counts more.
void ShowPotentialMatchAction::Add(IntVector2 position, IntVector2 towards) {
    Slot* slot = game.GetSlot(position);
    if (!slot || !slot->chip()) return;
    auto known = std::find_if(matchingSlots.begin(), matchingSlots.end(),
                              [&](const SlotChipPair& pair) { return pair.slot == slot; });
    if (known == matchingSlots.end()) known = matchingSlots.insert(known, {slot, slot->chip()});
    if (std::ranges::count(game.show.hinted, position) == 0) game.show.hinted.push_back(position);
    if (!(position == towards)) known->moveDirection = glm::normalize((towards - position).ToVector2());
}

bool ShowPotentialMatchAction::isMatchStillValid() const {
    if (game.board->isGameEnded) return false;
    if (!stayInfiniteTime && (game.board->userMovesCount > userMoveWhenShow || !game.isBoardFullySettled()))
        return false;
    return std::all_of(matchingSlots.begin(), matchingSlots.end(), [](const SlotChipPair& pair) {
        return pair.chip && pair.chip->slot == pair.slot && !pair.slot->isSlotMatchingSuspended() &&
               !pair.slot->isLockedForDiscoBomb();
    });
}

void ShowPotentialMatchAction::OnUpdate(float deltaTime) {
    if (stayInfiniteTime || isMatchStillValid()) return BoardAction::OnUpdate(deltaTime);
    Stop();
}

void ShowPotentialMatchAction::ReturnChipsToPositions() {
    Pose(1, 0);
    game.show.hinted.clear();
}

void ShowPotentialMatchAction::Stop() {
    ReturnChipsToPositions();
    isAlive = false;
}

BoardAction::Routine ShowPotentialMatchAction::Play() {
    const Settings& times = *show;
    for (int flash = 0; stayInfiniteTime || flash <= times.maxFlashes; ++flash) {
        co_await Over(times.duration,
                      [&](float part) { Pose(glm::mix(1.f, times.maxScale, times.scaleAnimation.At(part)), part); });
        co_await Wait(times.stayBigDuration);
        co_await Over(times.scaleDownDuration,
                      [&](float part) { Pose(glm::mix(times.maxScale, 1.f, part), 1 - part); });
        co_await Wait(times.waitBetweenFlashes);
    }
    ReturnChipsToPositions();
}

void ShowPotentialMatchAction::Pose(float scale, float move) {
    for (const SlotChipPair& pair : matchingSlots) {
        if (!pair.chip) continue;
        const bool isHeld = pair.slot->isSlotGravitySuspended();
        pair.chip->transform.showMatchActionLocalScale = Vec2(isHeld ? 1 : scale);
        pair.chip->transform.localPotentialMatchOffsetPosition =
            isHeld ? Vec2(0) : pair.moveDirection * (show->moveDistance * move);
    }
}

}  // namespace QzMatch3
