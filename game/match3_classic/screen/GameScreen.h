#pragma once
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/match3_classic/views/ClassicBoardView.h"

namespace QzMatch3 {

class BuyPowerupDialog;
class ExitGameConfirmDialog;
class GoalsPanel;
class OutOfMovesDialog;
class PowerupPlacementHandler;
class PowerupsPanel;
class PreGameDialog;
class StageBanner;
class WinScreen;

/// A stage of the classic board: shows its boards one after the other until one is lost or all are won, and tells
/// whoever has started it. What is around the board is the scene's; all of it may be missing.
class GameScreen : public engine::Component {
    FIELDS(GameScreen, engine::Component, playArea, board, nextBoard, areaSize, goalsPanel, powerupsPanel,
           powerupPlacement, shuffleContainer, movesContainer, outOfMovesDialog, buyPowerupDialog, exitDialog, pregame,
           wellDone, winScreen, levelLabel, exitButton, engineEffect, makesRoom, levelName,
           ButtonCallback_OnExitButtonPressed, PlayItself, WinNow, EndMoves, ShowPregame)
public:
    engine::Ref<engine::Object> playArea;  // the boards stand in it side by side
    engine::Ref<engine::Object> board;     // its template: a ClassicBoardView, and "Touch" for the finger below it
    engine::Vec2 nextBoard{20, 0};         // from one board to the next
    engine::Vec2 areaSize{9, 9};           // larger boards shrink to it
    engine::Ref<GoalsPanel> goalsPanel;
    engine::Ref<PowerupsPanel> powerupsPanel;
    engine::Ref<PowerupPlacementHandler> powerupPlacement;
    engine::Ref<StageBanner> shuffleContainer, movesContainer;
    engine::Ref<OutOfMovesDialog> outOfMovesDialog;
    engine::Ref<BuyPowerupDialog> buyPowerupDialog;
    engine::Ref<ExitGameConfirmDialog> exitDialog;
    engine::Ref<PreGameDialog> pregame;
    engine::Ref<StageBanner> wellDone;
    engine::Ref<WinScreen> winScreen;  // only stages that pay have one
    engine::Ref<engine::Label> levelLabel;
    engine::Ref<engine::Object> exitButton, engineEffect;
    std::vector<engine::Ref<engine::Object>> makesRoom;  // slides out while a dialog is open
    std::string levelName;                               // is played at once, in scenes of testers

    static engine::Ref<GameScreen> Instance();

    StageState stageState;
    engine::Event<engine::Ref<Match3Game>> boardStarts;  // the next board is played
    /// After the last board of a stage that is not over yet: another one, or none. Whoever plays more than boards sets
    /// it.
    std::function<const LevelDefinition*()> anotherBoard;

    /// Builds the boards and begins to play. A stage that is still played is over, and tells nobody.
    void Show(Match3GameParams initParams);
    void DestroyCreatedGameObjects();

    engine::Ref<Match3Game> CurrentGame();
    engine::Ref<ClassicBoardView> CurrentView();

    // --- leaving ---
    void ButtonCallback_OnExitButtonPressed();  // asks, once a move was made
    void DirectlyExitMatch3Game();

    // --- going on after the last move ---
    void AddMovesUseStepItem();
    void ContinueGameAfterAddMoves(int movesCount);
    void ContinueGameAfterOffer(const BuyMovesPricesConfig::OfferConfig& offer);
    void GiveUp();

    /// Dialogs cover the board: what is around it makes room, and comes back.
    void DoEndHide() { SlideAside(1); }
    void DoEndShow() { SlideAside(0); }

    // --- for scripts ---
    void PlayItself();  // the best move there is
    void WinNow();
    void EndMoves();     // one is left
    void ShowPregame();  // begins anew with the window before a stage

    void Awake() override;
    void Begin() override;
    void Update() override;

private:
    void AddBoard(LevelDefinition level);
    engine::Routine GameRunner();
    engine::Routine Scroll(engine::Vec2 from, engine::Vec2 to, float duration, engine::Curve curve);
    void ScrollTo(engine::Vec2 place);
    engine::Routine PutBoosters(engine::Ref<Match3Game> game, bool isFirst);
    engine::Routine ShowWin(engine::Ref<Match3Game> game);
    void Finish();
    void OnOutOfMoves(GameProgress& progress);
    void OnUserMadeMove();
    void HighlightAllGoals();
    void ShowHighestHints();
    void SlideAside(float part);
    engine::Vec2 PlaceOfCounter(const GoalBase* goal, bool isMoves);

    Match3GameParams initParams_;
    engine::Ref<engine::RunningRoutine> runner_;
    Match3StagesDB::Stage testStage_;
    std::vector<engine::Vec3> roomPlaces_;
    float aside_ = 0;
};

}  // namespace QzMatch3
