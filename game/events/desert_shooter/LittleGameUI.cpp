#include "game/events/desert_shooter/LittleGameUI.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/storage/Storage.h"
#include "game/events/desert_shooter/ChaseRewards.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"

using namespace engine;

REGISTER(LittleGameUIManager)
REGISTER(CarHPUICtrl)
REGISTER(DesertCarGuideCtrl)

void LittleGameUIManager::EnterGame() {
    startPanel->SetActive(false);
    LittleGameManager::Instance()->StartGame();
    After(3, [this] { OpenGuide(); });
}

void LittleGameUIManager::OpenEndPanel() {
    startPanel->SetActive(false);
    endPanel->SetActive(true);
    CloseAimCanvas();
}

void LittleGameUIManager::OpenWinPanel() {
    winPanel->Show(won_);
    CloseAimCanvas();
}

void LittleGameUIManager::OpenRewardPanel() {
    won_ = ChaseRewards::CountWonRun(LittleGameManager::Instance()->totalEnemyNum);
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{won_});
    GameModule::RewardManager->SaveRewards(won_);
}

void CarHPUICtrl::Init() {
    currentTargetIndex_ = 0;
    playerHp->fillAmount = enemyHp->fillAmount = 1;
    for (const Ref<Object>& mark : targets) mark->SetActive(false);
}

void CarHPUICtrl::NewTargetDone() {
    if (currentTargetIndex_ < targets.size()) targets[currentTargetIndex_++]->SetActive(true);
}

void DesertCarGuideCtrl::Awake() {
    Preferences& flags = Application::Current().storage->preferences;
    if (flags.GetInt("DesertCarGuide") != 0) return SetActive(false);
    flags.SetInt("DesertCarGuide", 1);
}

void DesertCarGuideCtrl::Update() {
    constexpr int last = 9;
    if (Input::IsPressed()) {
        if (count <= last) ++count;
        Show(false, count <= last);
    } else if (Input::IsReleased() && count <= last) {
        ++count;
        Show(true, false);
    }
}

void DesertCarGuideCtrl::Show(bool showPress, bool showRelease) {
    press->SetActive(showPress);
    release->SetActive(showRelease);
}
