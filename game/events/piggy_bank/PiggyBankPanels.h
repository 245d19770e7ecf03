#pragma once
#include "engine/ui/Image.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/shared/format/Countdown.h"

/// What is in the bank, and the button that buys it.
class PiggyBankStratPanel : public CommonPopupPanelBase {
    FIELDS(PiggyBankStratPanel, CommonPopupPanelBase, purchaseBtn, price, lockedGo, fill, coinsText, time, Purchase)
public:
    engine::Ref<engine::Object> purchaseBtn, lockedGo;  // lockedGo: it was bought
    engine::Ref<engine::Label> price, coinsText;
    engine::Ref<engine::Image> fill;
    engine::Ref<Countdown> time;

    void Open(const PanelData& userData) override;
    void Purchase();
    PanelData SampleData() override;

private:
    void OnRefreshUI();
};

/// To the bank, from the home screen.
class PiggyBankEntryButton : public MainEntryBtnBase {
    FIELDS(PiggyBankEntryButton, MainEntryBtnBase, countdownText)
public:
    engine::Ref<Countdown> countdownText;
    void Awake() override;
    void Refresh() override;
    void OnClick() override;
};

/// Beside the win dialog: what the level pays flies into it as well.
class PiggyBankWinBtn : public Match3Core::EventButton {
    FIELDS(PiggyBankWinBtn, Match3Core::EventButton, coin, coinsText, target, countdownText)
public:
    engine::Ref<engine::Object> coin;      // the template of one that flies
    engine::Ref<engine::Label> coinsText;  // "+50"
    engine::Ref<engine::Object> target;    // the pig
    engine::Ref<Countdown> countdownText;

    bool IsActive() override;
    void Init() override;
    void OnLevelPaid(int coins) override;
    void ClickCallback() override;

private:
    engine::Routine PlayCoinFlyAnimation(int coinAmount);
    bool isAnimating = false;
};
