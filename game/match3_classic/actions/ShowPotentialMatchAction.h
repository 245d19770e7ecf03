#pragma once
#include "engine/core/Ease.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// Shows a move: its cells are outlined, its pieces pulse, and the one to drag nudges towards its place. Ends when the
/// player moves, when the move is possible no more, or after some time. It can be used again.
class ShowPotentialMatchAction : public BoardAction {
public:
    struct Settings {
        struct ShowPotentialMatchTimes {
            float idleTimeBeforeShowMatch, boardIdleTimeBeforeShowMatch;
        };
        /// For levels that let the player think longer, or longer and longer.
        struct ShowSettingsModifier {
            FIELDS(ShowSettingsModifier, engine::Record, setting, idleTimeBeforeShowMatch, boardIdleTimeBeforeShowMatch,
                   idleTimeBeforePowerupCombine, boardIdleTimeBeforePowerupCombine, useMaxTime, userMovesBeforeMaxTime,
                   idleTimeBeforeShowMatchMax, boardIdleTimeBeforeShowMatchMax)
            ShowPotentialMatchSetting setting{};
            float idleTimeBeforeShowMatch = 0, boardIdleTimeBeforeShowMatch = 0;
            float idleTimeBeforePowerupCombine = 0, boardIdleTimeBeforePowerupCombine = 0;
            bool useMaxTime = false;
            int userMovesBeforeMaxTime = 0;
            float idleTimeBeforeShowMatchMax = 0, boardIdleTimeBeforeShowMatchMax = 0;
        };
        FIELDS(Settings, engine::Record, duration, scaleAnimation, maxScale, stayBigDuration, scaleDownDuration,
               scaleDownAnimation, useBrightness, brightnessMax, brightnessCurve, waitBetweenFlashes, maxFlashes,
               moveDuration, moveDistance, moveCurve, moveDelay, idleTimeBeforeShowMatch, boardIdleTimeBeforeShowMatch,
               idleTimeBeforePowerupCombine, boardIdleTimeBeforePowerupCombine, showSettingsModifiers)
        // a pulse
        float duration = 1, maxScale = 1.2f, stayBigDuration = 0.5f, scaleDownDuration = 0.5f;
        engine::Curve scaleAnimation, scaleDownAnimation, brightnessCurve;
        bool useBrightness = false;
        float brightnessMax = 1;
        float waitBetweenFlashes = 2;
        int maxFlashes = 10;
        // a nudge
        float moveDuration = 1, moveDistance = 0.5f, moveDelay = 0;
        engine::Curve moveCurve;  // of the seconds on the way out
        // since the player's move, and since anything moved
        float idleTimeBeforeShowMatch = 2, boardIdleTimeBeforeShowMatch = 2;
        float idleTimeBeforePowerupCombine = 1, boardIdleTimeBeforePowerupCombine = 0.5f;
        std::vector<ShowSettingsModifier> showSettingsModifiers;

        ShowPotentialMatchTimes GetPotentialTimesAction(ShowPotentialMatchSetting setting, bool hasPowerupCombines,
                                                        const Match3Game& game) const;
    };
    static Settings& settings();

    /// The first move that is set is shown; it is read during Init only.
    struct InitParams {
        Match3Game* game = nullptr;
        bool stayInfiniteTime = false;
        const LevelDefinition::TutorialMatch* tutorialMatch = nullptr;
        const PowerupCombines::PowerupCombine* powerupCombine = nullptr;
        const PowerupActivations::PowerupActivation* powerupActivation = nullptr;
        const PotentialMatches::CompoundSlotsSet* potentialMatch = nullptr;
        int userMoveWhenShow = 0, movesCountWhenConveyorTookAction = 0;
        bool dontStopWhenInvalid = false;
    };
    void Init(const InitParams& params);

    bool isMatchStillValid() const;
    bool isMatchNoLongerValid() const { return !isMatchStillValid(); }
    void OnUpdate(float deltaTime) override;
    void Stop() override;
    void StopAction();

private:
    struct SlotChipPair {
        Slot* slot = nullptr;
        engine::Ref<Chip> chip;
        engine::Vec2 moveDirection{0};
        bool isChipChangedSlot() const { return !chip || chip->slot != slot; }
    };
    SlotChipPair PairAt(IntVector2 position) const;
    void AddToMatch(IntVector2 position);
    void AddSwipe(IntVector2 from, IntVector2 to);
    void Outline(IntVector2 position) const;

    Routine Play() override;
    Routine Pulses();
    Routine Nudges();
    void SetScale(float scale, std::optional<float> brightness) const;
    void ReturnChipsToPositions();

    InitParams initParams;
    std::vector<SlotChipPair> matchingSlots;  // these pulse
    std::vector<SlotChipPair> swipeSlots;     // and these change places
};

}  // namespace QzMatch3
