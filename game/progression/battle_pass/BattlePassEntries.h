#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/shared/format/Countdown.h"

/// The battle pass on the home screen, with the number of rewards that wait in it.
class BattlePassEntryButton : public MainEntryBtnBase {
    FIELDS(BattlePassEntryButton, MainEntryBtnBase, numberPanel, numText, timeText)
public:
    engine::Ref<engine::Object> numberPanel;
    engine::Ref<engine::Label> numText;
    engine::Ref<Countdown> timeText;

    void Awake() override;
    void Refresh() override;
    void OnClick() override;
};

/// The battle pass beside the win dialog: the keys of the level fly into it.
class BattlePassWinBtn : public Match3Core::EventButton {
    FIELDS(BattlePassWinBtn, Match3Core::EventButton, numberPanel, numText, timeText, icon, key)
public:
    engine::Ref<engine::Object> numberPanel;
    engine::Ref<engine::Label> numText;
    engine::Ref<Countdown> timeText;
    engine::Ref<engine::Object> icon, key;  // the key is the template of those that fly

    void Init() override;
    bool IsActive() override;
    void ClickCallback() override;

private:
    void ShowCount();
    engine::Routine FlyKeys(int count);
};

/// Says that the battle pass has opened.
class BattlePassActiveOpenPopup : public CommonPopupPanelBase {
    FIELDS(BattlePassActiveOpenPopup, CommonPopupPanelBase, openButton, timeText)
    engine::Ref<engine::Button> openButton;
    engine::Ref<Countdown> timeText;

    void Open(const PanelData& userData) override;
};

/// Sells the battle pass.
class BattlePassPurchasePopUp : public CommonPopupPanelBase {
    FIELDS(BattlePassPurchasePopUp, CommonPopupPanelBase, price, timeText, Buy)
    engine::Ref<engine::Label> price;
    engine::Ref<Countdown> timeText;

    void Open(const PanelData& userData) override;
    void OnClose() override;
    void Buy();
};

/// Leads from the announcement through the panel and the offer, once.
void StartBattlePassGuide();
