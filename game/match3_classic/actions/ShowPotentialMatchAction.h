#pragma once
#include "engine/core/Ease.h"
#include "game/match3_classic/game/HintSelection.h"

namespace QzMatch3 {

/// Shows a move: its pieces pulse, and the one to drag nudges towards its place. Ends when the player moves, when the
/// move is possible no more, or after some time.
class ShowPotentialMatchAction : public BoardAction {
public:
    struct ShowPotentialMatchTimes {
        float idleTimeBeforeShowMatch, boardIdleTimeBeforeShowMatch;
    };
    /// For levels that let the player think longer, or longer and longer.
    struct ShowSettingsModifier {
        FIELDS(ShowSettingsModifier, engine::Record, setting, idleTimeBeforeShowMatch, boardIdleTimeBeforeShowMatch,
               idleTimeBeforePowerupCombine, boardIdleTimeBeforePowerupCombine, useMaxTime, userMovesBeforeMaxTime,
               idleTimeBeforeShowMatchMax, boardIdleTimeBeforeShowMatchMax)
        ShowPotentialMatchSetting setting{};
        float idleTimeBeforeShowMatch = 0, boardIdleTimeBeforeShowMatch = 0, idleTimeBeforePowerupCombine = 0,
              boardIdleTimeBeforePowerupCombine = 0;
        bool useMaxTime = false;
        int userMovesBeforeMaxTime = 0;
        float idleTimeBeforeShowMatchMax = 0, boardIdleTimeBeforeShowMatchMax = 0;
    };
    struct Settings {
        FIELDS(Settings, engine::Record, duration, scaleAnimation, maxScale, stayBigDuration, scaleDownDuration,
               waitBetweenFlashes, maxFlashes, moveDuration, moveDistance, idleTimeBeforeShowMatch,
               boardIdleTimeBeforeShowMatch, idleTimeBeforePowerupCombine, boardIdleTimeBeforePowerupCombine,
               showSettingsModifiers)
        float duration = 0.35f;
        engine::Curve scaleAnimation = engine::Ease::OutBack;
        float maxScale = 1.15f, stayBigDuration = 0.15f, scaleDownDuration = 0.3f, waitBetweenFlashes = 0.9f;
        int maxFlashes = 10;
        float moveDuration = 0.35f, moveDistance = 0.18f;
        float idleTimeBeforeShowMatch = 5,
              boardIdleTimeBeforeShowMatch = 3;  // since the player's move, and since anything moved
        float idleTimeBeforePowerupCombine = 3, boardIdleTimeBeforePowerupCombine = 2;
        std::vector<ShowSettingsModifier> showSettingsModifiers;

        ShowPotentialMatchTimes GetPotentialTimesAction(ShowPotentialMatchSetting setting, bool hasPowerupCombines,
                                                        int userMoves) const;
    };
    static Settings& settings();

    ShowPotentialMatchAction(Match3Game& game, const PotentialMatch& match);
    /// A prescribed move; it stays until it is made.
    ShowPotentialMatchAction(Match3Game& game, const LevelDefinition::TutorialMatch& tutorialMatch);
    ~ShowPotentialMatchAction() override { ReturnChipsToPositions(); }

    void OnUpdate(float deltaTime) override;
    void Stop() override;

private:
    struct SlotChipPair {
        Slot* slot;
        engine::Ref<Chip> chip;
        engine::Vec2 moveDirection{0};
    };
    Routine Play() override;
    void Add(IntVector2 position, IntVector2 towards);
    bool isMatchStillValid() const;
    void Pose(float scale, float move);
    void ReturnChipsToPositions();

    Match3Game& game;
    std::vector<SlotChipPair> matchingSlots;
    const int userMoveWhenShow;
    const bool stayInfiniteTime;
};

}  // namespace QzMatch3
