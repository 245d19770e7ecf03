#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/shared/singleton/Singleton.h"

ENUM(GuideState, int, None, PolarSurvivalGuide, RacingTimeGuide, BattlePassGuide)

/// Tutorials that walk the player through several screens. A tutorial is a routine that shows one control after the
/// other:
///     GuideSystem::Instance()->StartGuide(GuideState::RacingTimeGuide, [start, match]() -> Routine {
///         co_await ShowUntilPressed({start->startBtn});  // the button's own work is done before the next line
///         co_await ShowUntilPressed({match->continueBtn});
///     });
class GuideSystem : public Singleton<GuideSystem> {
public:
    engine::Event<GuideState, GuideState> OnStateChange;  // from, to

    GuideState CurrentState() const { return state_; }
    bool IsPlaying() const { return state_ != GuideState::None; }
    /// Begins when the one before is over. Answers false, and does nothing, while the same one runs.
    bool StartGuide(GuideState state, std::function<engine::Routine()> tutorial);

private:
    void Enter(GuideState state);
    GuideState state_ = GuideState::None;
};
