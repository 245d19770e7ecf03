#pragma once
#include "game/match3_classic/actions/ShowPotentialMatchAction.h"
#include "game/match3_classic/screen/BoardShade.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/shared/hand/TutorialHandController.h"

namespace QzMatch3 {

/// Helps the player of a stage: shows a move when nothing happens, and leads through the first moves of levels that
/// teach something. Nothing else can be done on the board until such a move is made.
class StageGuide : public engine::Component {
    FIELDS(StageGuide, engine::Component, screen, hand, words, text, OnWordsTapped)
public:
    engine::Ref<GameScreen> screen;
    engine::Ref<TutorialHandController> hand;
    engine::Ref<engine::Object> words;  // what there is to say, with its text
    engine::Ref<engine::Label> text;

    bool isTutorialActive() const { return bool(tutorial_); }
    void OnWordsTapped();

    void Update() override;

private:
    using TutorialMatch = LevelDefinition::TutorialMatch;
    /// What holds the board while a move is taught.
    struct Tutorial {
        int userMovesCount;
        Lock others{Flag::isSlotMatchingSuspended}, swipe{Flag::isSlotSwipeSuspended},
            touch{Flag::isSlotTouchingSuspended};
        SetLock fromSwipe, fromExchange;
        Slot *slotToSwipe = nullptr, *exchangeSlot = nullptr;
        engine::Ref<ShowPotentialMatchAction> showPotentialMatchAction;
    };
    void UpdateHint(Match3Game& game);
    void UpdateTutorialMatches(Match3Game& game);
    void BeginTutorial(Match3Game& game, const TutorialMatch& step);
    void EndTutorial(Match3Game& game);
    void ShowForceTutorial(const TutorialMatch& step);

    engine::Ref<ShowPotentialMatchAction> showMatchAction_;
    std::unique_ptr<Tutorial> tutorial_;
    engine::Ref<BoardShade> shade_;
    engine::Ref<Match3Game> game_;  // the board that the steps below belong to
    int startedSteps_ = 0;
};

}  // namespace QzMatch3
