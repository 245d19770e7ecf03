#pragma once
#include "game/events/common/SceneSingle.h"
#include "game/events/season_battle/SeasonCarCtrl.h"
#include "game/events/season_battle/SeasonCards.h"
#include "game/events/season_battle/SeasonCarGunCtrl.h"
#include "game/events/season_battle/SeasonUIManager.h"
#include "game/events/season_battle/SkillManager.h"
#include "game/persistence/savemodel/GameModel.h"

namespace QzMatch3 {
class GameScreen;
class Match3Game;
}  // namespace QzMatch3

/// The duel beside a classic board: what the board destroys charges the player's car, and after each move the enemy
/// rams.
class SeasonLevelGameManager : public SceneSingle<SeasonLevelGameManager> {
    FIELDS(SeasonLevelGameManager, engine::Component, skillManager, playerCarCtrl, enemyCarCtrl, seasonCardManager,
           seasonUIManager, seasonCarGunCtrl, screen, fogColor, QuitGame)
public:
    engine::Ref<SkillManager> skillManager;
    engine::Ref<SeasonPlayerCarCtrl> playerCarCtrl;
    engine::Ref<SeasonEnemyCarCtrl> enemyCarCtrl;
    engine::Ref<SeasonCardManager> seasonCardManager;
    engine::Ref<SeasonUIManager> seasonUIManager;
    engine::Ref<SeasonCarGunCtrl> seasonCarGunCtrl;
    engine::Ref<QzMatch3::GameScreen> screen;  // plays the board
    engine::Color fogColor;

    engine::Ref<QzMatch3::Match3Game> game;  // known from the first piece on
    bool gameEnd = false;                    // one of the cars is destroyed

    /// What the player has won; made when there is none yet.
    static SeasonBattleModel& Model();

    bool IsBoardSettled() const;
    /// From here on nothing that the board does counts.
    void Decide();
    /// Back to the garage.
    void QuitGame();
    void OpenFog();
    void CloseFog();

    void Begin() override;
    void OnDisable() override;

    // --- the game itself calls none of these ---
    /// Tells the story that introduces the season. In the game the garage does: DialogSystem::CheckSeasonLevelDialog.
    static void ShowDialog();

private:
    void ShowBlockMask(Match3SeasonEventArg& e);
    void CheckAttackDoneInit(Match3SeasonEventArg& e);
    engine::Routine AttackTurn();
};
