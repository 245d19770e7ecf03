#pragma once
#include "game/match3_classic/screen/GameScreen.h"

namespace QzMatch3 {

class PreGameDialog;
class WinScreen;

/// What a scene for testers begins with.
ENUM(StageSample, int, Board, PreGameDialog, BuyBoosterDialog, BuyPowerupDialog, ExitGameConfirmDialog,
     OutOfMovesDialog, WinScreen)

/// Lets testers and scripts play a stage of the classic board outside the flow of the game, and take short cuts through
/// it. Its wins pay nothing.
class StageAids : public engine::Component {
    FIELDS(StageAids, engine::Component, screen, pregame, winScreen, levelName, nextLevelName, opens, PlayItself,
           WinNow, Leave1Move, ShowPregame, Play, GiveCoins, GivePowerup, GiveMovesItem, Seed)
public:
    engine::Ref<GameScreen> screen;
    engine::Ref<PreGameDialog> pregame;  // comes again after each stage
    engine::Ref<WinScreen> winScreen;
    std::string levelName, nextLevelName;  // the stage's boards; without one it begins nothing
    StageSample opens = StageSample::Board;

    void ShowPregame();
    void Play(std::string level);
    void PlayItself() { MakeBestMove(Screen()); }
    void WinNow() { WinBoard(Screen()); }
    void Leave1Move();
    void GiveCoins(int count);
    void GivePowerup(PowerupType type);
    void GiveMovesItem();
    void Seed(int seed) { seed_ = seed; }  // of the stages to come

    // For any stage.
    static void MakeBestMove(GameScreen& stage);
    static void WinBoard(GameScreen& stage);

    void Begin() override;

private:
    GameScreen& Screen() const { return screen ? *screen : *GameScreen::Instance(); }
    void StartStage(Match3GameParams params);
    void OnStageOver(const GameCompleteParams& result);
    void ShowSample();

    Match3StagesDB::Stage stage_;
    std::optional<int> seed_;
};

}  // namespace QzMatch3
