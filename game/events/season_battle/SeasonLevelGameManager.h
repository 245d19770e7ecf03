#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/events/season_battle/SeasonCars.h"
#include "game/match3_classic/game/Match3SeasonEventArg.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/persistence/savemodel/GameModel.h"

/// The duel beside a classic board: what the board destroys charges the player's car, and after each move the enemy
/// rams.
class SeasonLevelGameManager : public engine::Component {
    FIELDS(SeasonLevelGameManager, engine::Component, skillManager, playerCarCtrl, enemyCarCtrl, seasonCarGunCtrl,
           screen, blockMask, winPanel, lostPanel, damage)
public:
    static constexpr int prize = 100;  // coins

    engine::Ref<SkillManager> skillManager;
    engine::Ref<SeasonCarCtrl> playerCarCtrl, enemyCarCtrl;
    engine::Ref<SeasonCarGunCtrl> seasonCarGunCtrl;
    engine::Ref<QzMatch3::GameScreen> screen;  // plays the boards
    engine::Ref<engine::Object> blockMask;     // keeps the player's touches from the board
    engine::Ref<engine::Object> winPanel, lostPanel;
    int damage = 20;  // of a ram

    static engine::Ref<SeasonLevelGameManager> Instance();
    /// What the player has won; made when there is none yet.
    static SeasonBattleModel& Model();

    bool gameEnd = false;  // one of the cars is destroyed

    /// Back to the garage.
    void QuitGame() { screen->DirectlyExitMatch3Game(); }

    void Awake() override;
    void Begin() override;

private:
    void BeginBoards();
    void OnPiece(Match3SeasonEventArg& e);
    engine::Routine AttackTurn();
    void Decide(bool isWon);
    void ShowWinPanel();
    void BlockMaskSwitch(bool isOpen);

    engine::Ref<QzMatch3::Match3Game> game;  // on the present board
    bool isAttackWaiting = false;
};
