#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

namespace QzMatch3 {

/// A step of a lesson: shows one move, or one powerup, and lets nothing else be done until the player has done that.
class ShowTutorialMaskAction : public BoardAction {
public:
    struct Parameters {
        const LevelDefinition::TutorialMatch* match = nullptr;
        Match3Game* game = nullptr;
        std::function<void()> onMiddle;  // the player has done it
        std::function<void()> onEnd;     // and the board is still again
    };
    explicit ShowTutorialMaskAction(Parameters parameters);

    const LevelDefinition::TutorialMatch& match;
    bool isBoardSettled = false;  // the game tells it in every step

    void Stop() override;

private:
    Routine Play() override { return DoShowTutorial(); }
    Routine DoShowTutorial();
    void LockAllButTheMove();
    void ShowHand() const;
    bool PointHand() const;
    void Release();
    void HideMove() const;

    Parameters parameters;
    Match3Game& game;
    Slot *const slotToSwipe, *const exchangeSlot;
    ListSlotsProvider provider;
    SetLock swipeSetLock, exchangeSetLock;
    engine::Ref<ShowPotentialMatchAction> showPotentialMatchAction;
};

}  // namespace QzMatch3
