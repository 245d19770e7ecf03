/*
 * Shows one possible move by outlining its cells and animating its chips. Init clears the last
 * hint and sorts the new move into matchingSlots, whose chips are animated, and swipeSlots, which
 * are checked for a possible swap. Each update first asks whether the move still holds and only
 * then steps Play, which runs the pulses and the nudges side by side. A natural end, a stop and a
 * new Init all pass through ReturnChipsToPositions, which gives the chips back their usual look.
 */
#include "game/match3_classic/actions/ShowPotentialMatchAction.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<ShowPotentialMatchAction::Settings> show{&Match3Settings::showPotentialMatchesSettings};
}

ShowPotentialMatchAction::Settings& ShowPotentialMatchAction::settings() { return *show; }

auto ShowPotentialMatchAction::Settings::GetPotentialTimesAction(ShowPotentialMatchSetting setting,
                                                                 bool hasPowerupCombines, const Match3Game& game) const
    -> ShowPotentialMatchTimes {
    // Generic, because the settings and each modifier have these four fields under the same names.
    const auto pick = [&](const auto& from) {
        return hasPowerupCombines
                   ? ShowPotentialMatchTimes{from.idleTimeBeforePowerupCombine, from.boardIdleTimeBeforePowerupCombine}
                   : ShowPotentialMatchTimes{from.idleTimeBeforeShowMatch, from.boardIdleTimeBeforeShowMatch};
    };
    const auto modifier = std::ranges::find(showSettingsModifiers, setting, &ShowSettingsModifier::setting);
    if (modifier == showSettingsModifiers.end()) return pick(*this);
    const ShowPotentialMatchTimes times = pick(*modifier);
    if (!modifier->useMaxTime || modifier->userMovesBeforeMaxTime == 0) return times;
    // The wait grows with the moves made and stays at its maximum afterwards. After 5 of 10 moves,
    // a time of 2 with a maximum of 6 gives 4. The check above keeps a zero from being the
    // divisor.
    const float part = std::min(float(game.board->userMovesCount) / float(modifier->userMovesBeforeMaxTime), 1.f);
    return {glm::mix(times.idleTimeBeforeShowMatch, modifier->idleTimeBeforeShowMatchMax, part),
            glm::mix(times.boardIdleTimeBeforeShowMatch, modifier->boardIdleTimeBeforeShowMatchMax, part)};
}

// --- what is shown ---

void ShowPotentialMatchAction::Init(const InitParams& params) {
    // Has to come before initParams is replaced, for it clears the outlines of the game that the
    // old hint was shown in.
    ReturnChipsToPositions();
    initParams = params;
    Reset();
    const auto addPowerupMove = [&](const Slot& powerup, const Slot* exchange) {
        // An empty partner cell is left out here, since AddToMatch reports a missing chip as an
        // error; AddSwipe still outlines the powerup. Without a partner the move starts and ends
        // on the powerup, so nothing nudges.
        if (exchange && exchange->chip()) AddToMatch(exchange->position);
        AddSwipe(powerup.position, exchange ? exchange->position : powerup.position);
    };
    if (const auto* lesson = params.tutorialMatch) {
        for (const IntVector2 position : lesson->matchingSlots) AddToMatch(position);
        Outline(lesson->exchangeSlot);
        AddSwipe(lesson->slotToSwipe, lesson->exchangeSlot);
    } else if (const auto* combine = params.powerupCombine) {
        addPowerupMove(*combine->powerupSlot, combine->exchangeSlot);
    } else if (const auto* activation = params.powerupActivation) {
        addPowerupMove(*activation->powerupSlot, activation->exchangeSlot);
    } else if (const auto* match = params.potentialMatch) {
        for (const auto& set : match->slotsSets)
            for (const IntVector2 position : set.sameColorSlots()) AddToMatch(position);
        Outline(match->positionOfSlotMissingForMatch());
        AddSwipe(match->swipeSlot, match->positionOfSlotMissingForMatch());
    }
}

ShowPotentialMatchAction::SlotChipPair ShowPotentialMatchAction::PairAt(IntVector2 position) const {
    Slot* slot = initParams.game->GetSlot(position);
    return {slot, slot ? slot->chip() : nullptr};
}

void ShowPotentialMatchAction::Outline(IntVector2 position) const {
    std::vector<IntVector2>& outlined = initParams.game->show.hinted;
    if (std::ranges::count(outlined, position) == 0) outlined.push_back(position);
}

void ShowPotentialMatchAction::AddToMatch(IntVector2 position) {
    const SlotChipPair pair = PairAt(position);
    if (!pair.slot) return engine::Log::Error("(SHOULD NOT HAPPEN!) GETTING EMPTY SLOT FOR SAME COLOR");
    if (!pair.chip) return engine::Log::Error("(SHOULD NOT HAPPEN!) GETTING EMPTY CHIP FOR SAME COLOR");
    // Sets can share a cell, and each slot is kept once. Only pairs with both slot and chip get
    // in, for the animation reaches through both without checking.
    if (std::ranges::count(matchingSlots, pair.slot, &SlotChipPair::slot) == 0) matchingSlots.push_back(pair);
    Outline(position);
}

void ShowPotentialMatchAction::AddSwipe(IntVector2 from, IntVector2 to) {
    SlotChipPair dragged = PairAt(from);
    // Copied before the direction is set, so only the entry in matchingSlots makes the chip nudge.
    swipeSlots = {dragged, PairAt(to)};
    Outline(from);
    // A tap has no direction, and normalising a zero vector would give no usable number.
    if (from != to) dragged.moveDirection = glm::normalize((to - from).ToVector2());
    // The dragged chip may already be here as part of the match, without a direction, so its entry
    // is replaced.
    std::erase_if(matchingSlots, [&](const SlotChipPair& pair) { return pair.slot == dragged.slot; });
    if (dragged.chip) matchingSlots.push_back(dragged);
}

// --- for how long ---

bool ShowPotentialMatchAction::isMatchStillValid() const {
    const Match3Game& game = *initParams.game;
    const Match3Board& board = *game.board;
    if (board.isGameEnded) return false;
    // The counters in initParams are the values from when the hint was asked for; a higher one now
    // means that the board has moved on. An endless hint ignores this but still depends on its
    // cells below.
    const bool isOvertaken = board.userMovesCount > initParams.userMoveWhenShow ||
                             board.moveCountWhenConveyorTookAction > initParams.movesCountWhenConveyorTookAction ||
                             game.isConveyorMoving() || !game.isBoardFullySettled();
    if (isOvertaken && !initParams.stayInfiniteTime) return false;

    const auto isFree = [](const Slot& slot) {
        return !slot.isSlotMatchingSuspended() && !slot.isLockedForDiscoBomb();
    };
    const auto canMatch = [&](const SlotChipPair& pair) { return !pair.isChipChangedSlot() && isFree(*pair.slot); };
    const auto canSwap = [&](const SlotChipPair& pair) {
        // Tells a cell that was empty from the start, which is fine to swap into, from one whose
        // chip has gone since, which ends the hint.
        const bool wasEmpty = !pair.chip.Identity();
        return pair.slot && (wasEmpty || !pair.isChipChangedSlot()) && isFree(*pair.slot) &&
               !pair.slot->isSlotGravitySuspended() && !pair.slot->isSlotSwapSuspended();
    };
    return std::ranges::all_of(matchingSlots, canMatch) && std::ranges::all_of(swipeSlots, canSwap);
}

void ShowPotentialMatchAction::OnUpdate(float deltaTime) {
    // Checked before the step, so a move that is gone is not animated once more. With
    // dontStopWhenInvalid even the end of the game does not stop the hint, and whoever started it
    // has to.
    if (!initParams.dontStopWhenInvalid && isMatchNoLongerValid()) return StopAction();
    BoardAction::OnUpdate(deltaTime);
}

void ShowPotentialMatchAction::Stop() {
    if (isAlive) StopAction();
}

void ShowPotentialMatchAction::StopAction() {
    ReturnChipsToPositions();
    isAlive = false;
}

void ShowPotentialMatchAction::ReturnChipsToPositions() {
    // Each kind of move in Init ends in AddSwipe, so an empty list means that nothing is shown.
    // This makes a second call harmless and keeps the first Init away from a game that is still
    // null.
    if (swipeSlots.empty()) return;
    for (const SlotChipPair& pair : matchingSlots) {
        pair.chip->transform.showMatchActionLocalScale = Vec2(1);
        pair.chip->transform.localPotentialMatchOffsetPosition = Vec2(0);
        pair.chip->transform.SetBrightness(1);
    }
    matchingSlots.clear();
    swipeSlots.clear();
    initParams.game->show.hinted.clear();
}

// --- how it moves ---

BoardAction::Routine ShowPotentialMatchAction::Play() {
    // Stepped by hand to run at the same time. The pulses decide the length; the nudges never end
    // by themselves and are dropped with this routine.
    Routine pulses = Pulses(), nudges = Nudges();
    for (; pulses.Step(); co_await NextStep()) nudges.Step();
    ReturnChipsToPositions();
}

BoardAction::Routine ShowPotentialMatchAction::Pulses() {
    const Settings look = *show;
    for (int flash = 0; initParams.stayInfiniteTime || flash <= look.maxFlashes; ++flash) {
        // With the default times one round takes 1 + 0.5 + 0.5 + 2 = 4 seconds.
        co_await Over(look.duration, [&](float part) {
            SetScale(glm::mix(1.f, look.maxScale, look.scaleAnimation.At(part)),
                     glm::mix(1.f, look.brightnessMax, look.brightnessCurve.At(part)));
        });
        co_await Wait(look.stayBigDuration);
        co_await Over(look.scaleDownDuration, [&](float part) {
            // Without a brightness the chips keep the one that the way up ended with, so
            // brightnessCurve itself has to lead back to normal.
            SetScale(glm::mix(look.maxScale, 1.f, look.scaleDownAnimation.At(part)), {});
        });
        co_await Wait(look.waitBetweenFlashes);
    }
}

BoardAction::Routine ShowPotentialMatchAction::Nudges() {
    const Settings look = *show;
    for (;;) {
        co_await Over(2 * look.moveDuration, [&](float part) {
            // Runs out and back along the same curve, which is read in seconds: with a
            // moveDuration of 1, parts 0.25, 0.5 and 0.75 read it at 0.5, 1 and 0.5.
            const float out = look.moveCurve.At(look.moveDuration * (1 - std::abs(2 * part - 1)));
            // Chips other than the dragged one have a zero direction and so stay in place.
            for (const SlotChipPair& pair : matchingSlots)
                pair.chip->transform.localPotentialMatchOffsetPosition = pair.moveDirection * look.moveDistance * out;
        });
        co_await Wait(look.moveDelay);
    }
}

/// A piece that something holds stays as it is.
void ShowPotentialMatchAction::SetScale(float scale, std::optional<float> brightness) const {
    for (const SlotChipPair& pair : matchingSlots) {
        // Asked anew each time, so a chip that gets held in the middle of a pulse goes back to its
        // normal size.
        const bool isHeld = pair.slot->isSlotGravitySuspended();
        pair.chip->transform.showMatchActionLocalScale = Vec2(isHeld ? 1 : scale);
        if (show->useBrightness && brightness) pair.chip->transform.SetBrightness(isHeld ? 1 : *brightness);
    }
}

}  // namespace QzMatch3
