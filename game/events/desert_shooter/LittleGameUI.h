#pragma once
#include "engine/ui/Image.h"
#include "game/events/common/SceneSingle.h"
#include "game/events/season_battle/combat/OutcomeCard.h"

/// The panels of the desert chase, from its start to its prize.
class LittleGameUIManager : public SceneSingle<LittleGameUIManager> {
    FIELDS(LittleGameUIManager, engine::Component, startPanel, aimCanvas, endPanel, winPanel, guidePanel, EnterGame)
public:
    engine::Ref<engine::Object> startPanel, aimCanvas, guidePanel;
    engine::Ref<OutcomeCard> winPanel;
    engine::Ref<engine::Object> endPanel;  // of a lost run

    void EnterGame();
    void OpenGuide() { guidePanel->SetActive(true); }
    void OpenAimCanvas() { aimCanvas->SetActive(true); }
    void CloseAimCanvas() { aimCanvas->SetActive(false); }
    void OpenEndPanel();
    void OpenWinPanel();
    /// Pays the run.
    void OpenRewardPanel();

private:
    std::vector<Reward> won_;
};

/// How much the two cars still take, and a mark for each enemy that is destroyed.
class CarHPUICtrl : public SceneSingle<CarHPUICtrl> {
    FIELDS(CarHPUICtrl, engine::Component, playerHp, enemyHp, targets)
public:
    engine::Ref<engine::Image> playerHp, enemyHp;
    std::vector<engine::Ref<engine::Object>> targets;

    void Init();
    void NewTargetDone();
    void SetPlayerHp(float fill) { playerHp->fillAmount = fill; }
    void SetEnemyHp(float fill) { enemyHp->fillAmount = fill; }

    void OnEnable() override { Init(); }

private:
    size_t currentTargetIndex_ = 0;
};

/// In the first run it says in turn to press and to let go, five times.
class DesertCarGuideCtrl : public engine::Component {
    FIELDS(DesertCarGuideCtrl, engine::Component, press, release)
public:
    engine::Ref<engine::Object> press, release;
    int count = 0;

    void Awake() override;
    void OnEnable() override { Show(true, false); }
    void Update() override;

private:
    void Show(bool showPress, bool showRelease);
};
