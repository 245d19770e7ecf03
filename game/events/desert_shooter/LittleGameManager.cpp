#include "game/events/desert_shooter/LittleGameManager.h"

#include "engine/Engine.h"
#include "game/events/common/Outing.h"
#include "game/events/desert_shooter/LittleGameUI.h"
#include "game/events/desert_shooter/VirtualCameraCtrl.h"

using namespace engine;

REGISTER(LittleGameManager)
REGISTER(LittleGameTouchManager)

void LittleGameManager::Awake() {
    SceneSingle::Awake();
    enemyNum = totalEnemyNum;
}

void LittleGameManager::StartGame() {
    VirtualCameraCtrl::Instance()->OpenInGamingCam();
    Tween::MoveX(playerCarTrans, CombatCar::playerLane).Over(1);
    After(2, [this] {
        if (IsLost()) return;
        LittleGameUIManager::Instance()->OpenAimCanvas();
        LittleGameTouchManager::Instance()->PlayerCanTouch(true);
        CreateNewEnemy();
    });
}

void LittleGameManager::CreateNewEnemy() {
    if (IsLost()) return;
    const Ref<LittleGamePlayer> car = Clone(Random::Effects().Pick(enemyTemplates), enemies);
    car->GetObject().SetPosition({-8, 0.45f, playerCarTrans->Position().z + 20});
    car->playerCarTrans = playerCarTrans;
    Tween::MoveX(car, CombatCar::enemyLane).Over(1).Ease(Ease::Linear).OnComplete([car] {
        VirtualCameraCtrl::Instance()->ChangeEnemyTarget(*car);
    });
}

void LittleGameManager::DefeatedAnEnemy() {
    if (--enemyNum <= 0) return PlayerWin();
    After(3.5f, [this] { CreateNewEnemy(); });
}

void LittleGameManager::PlayerWin() {
    isWin = true;
    Tween::MoveX(playerCarTrans, 0).Over(1);
    playerCarTrans->MoveToRoadCenter();  // out of a swerve, too
    playerCarTrans->Accelerate();
    LittleGameTouchManager::Instance()->PlayerCanTouch(false);
    LittleGameUIManager::Instance()->CloseAimCanvas();
    GameOver();
}

void LittleGameManager::PlayerDestroyed() {
    VirtualCameraCtrl::Instance()->FocusOnPlayer();
    LittleGameTouchManager::Instance()->PlayerCanTouch(false);
    LittleGameUIManager::Instance()->OpenEndPanel();
}

void LittleGameManager::GameOver() { VirtualCameraCtrl::Instance()->OpenStartAndOverCam(); }

void LittleGameManager::BackToMainMenu() { Outing::Return("Ashgully"); }
