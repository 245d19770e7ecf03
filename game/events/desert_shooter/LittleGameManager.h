#pragma once
#include "game/events/common/SceneSingle.h"
#include "game/events/desert_shooter/LittleGamePlayer.h"

/// A run of the desert chase: enemies come one after the other, and the last one opens the way to the gate.
class LittleGameManager : public SceneSingle<LittleGameManager> {
    FIELDS(LittleGameManager, engine::Component, enemyTemplates, playerCarTrans, totalEnemyNum, enemies, BackToMainMenu)
public:
    std::vector<engine::Ref<LittleGamePlayer>> enemyTemplates;
    engine::Ref<LittleGamePlayer> playerCarTrans;
    int totalEnemyNum = 3;
    engine::Ref<engine::Object> enemies;  // where they are put

    bool isWin = false;  // the last enemy is destroyed
    int enemyNum = 0;    // still to destroy
    engine::Ref<LittleGamePlayer> enemy;

    /// A run has one end: the first that happens.
    bool IsLost() const { return !isWin && playerCarTrans->CurrentHealth() <= 0; }

    void StartGame();
    void CreateNewEnemy();
    void DefeatedAnEnemy();
    void PlayerWin();
    void PlayerDestroyed();
    void GameOver();
    void StopMove() { playerCarTrans->SetActive(false); }
    void BackToMainMenu();

    void Awake() override;

    // --- the game itself calls none of these ---
    void PlayerLose() { GameOver(); }
};

/// Says whether the finger fires, aims and swerves.
class LittleGameTouchManager : public SceneSingle<LittleGameTouchManager> {
    FIELDS(LittleGameTouchManager, engine::Component, playerCanMove)
public:
    bool playerCanMove = true;

    void PlayerCanTouch(bool can) { playerCanMove = can; }
};
