#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/match3_classic/screen/StageDialogs.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// The moves are used up: more of them for coins or a video. Who gives up is told once what that costs.
class OutOfMovesDialog : public StageDialog {
    FIELDS(OutOfMovesDialog, StageDialog, goals, powerups, buttonLabel, movesCounterLabel, coinsLabel,
           adsremainingCount, adsBtn, countdownText, failTipsDialog, keyGo, streakGo, questItemImg, questCount,
           OnBuyClicked, OnAdClicked, OnNotBuyClicked)
public:
    engine::Ref<engine::Object> goals, powerups;  // still to collect; and what comes with the moves
    engine::Ref<engine::Label> buttonLabel, movesCounterLabel, coinsLabel, adsremainingCount, countdownText;
    engine::Ref<engine::Button> adsBtn;
    engine::Ref<engine::Object> failTipsDialog, keyGo, streakGo;  // what is lost: a key, the streak
    engine::Ref<engine::Image> questItemImg;                      // and pieces for the quest
    engine::Ref<engine::Label> questCount;

    void Show();
    void OnBuyClicked();
    void OnAdClicked();
    void OnNotBuyClicked();

    void Update() override;

private:
    void Init();
    bool ShowLosses();
    const BuyMovesPricesConfig::OfferConfig& Offer() const;

    ComponentPool goalRows_, powerupRows_;
};

/// What the panel below is opened with.
struct OutMovesRewardData {
    std::function<void()> callBack, notUseCallBack;
};

/// Offers an item that gives extra moves before anything else.
class OutMovesPanel : public CommonPopupPanelBase {
    FIELDS(OutMovesPanel, CommonPopupPanelBase, itemNum, OnContinue)
public:
    engine::Ref<engine::Label> itemNum;

    void Open(const PanelData& userData) override;
    void OnContinue();
    void OnClickCloseBtn() override;
    PanelData SampleData() override {
        return OutMovesRewardData{[] {}, [] {}};
    }

private:
    OutMovesRewardData data_;
};

}  // namespace QzMatch3
