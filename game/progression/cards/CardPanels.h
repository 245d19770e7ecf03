#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/TipBubble.h"
#include "game/shared/format/Countdown.h"

// The screens of the weekly and the monthly card. They are twins: the field `card` says whose.

/// One day of a card.
class CardDayView : public engine::Component {
    FIELDS(CardDayView, engine::Component, dayText, dayBg, icon, amount, lockIcon, claimed, adIcon, today, OnClick)
public:
    engine::Ref<engine::Label> dayText, amount;
    engine::Ref<engine::Image> dayBg, icon;
    engine::Ref<engine::Object> lockIcon, claimed, adIcon, today;

    void Show(int day);
    void OnClick();

private:
    int index = 0;
};

/// All days of a card that runs.
class CardPanel : public CommonPopupPanelBase {
    FIELDS(CardPanel, CommonPopupPanelBase, card, day, tipBubble, timeText, claimButton, ClaimToday)
    IAPItemIndex card = IAPItemIndex::Week;
    engine::Ref<CardDayView> day;  // the template
    engine::Ref<TipBubble> tipBubble;
    engine::Ref<Countdown> timeText;
    engine::Ref<engine::Object> claimButton;

    BonusCard& Card() const;
    void Refresh();
    void ClaimToday();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    PanelData SampleData() override;

private:
    std::vector<engine::Ref<CardDayView>> items;
};

/// Sells a card.
class CardPurchasePopUp : public CommonPopupPanelBase {
    FIELDS(CardPurchasePopUp, CommonPopupPanelBase, card, price, Buy)
    IAPItemIndex card = IAPItemIndex::Week;
    engine::Ref<engine::Label> price;

    void Open(const PanelData& userData) override;
    void Buy();
};

/// The way to a card on the home screen: to its days while it runs, to its offer otherwise.
class CardEntryButton : public MainEntryBtnBase {
    FIELDS(CardEntryButton, MainEntryBtnBase, card)
public:
    IAPItemIndex card = IAPItemIndex::Week;

    void Refresh() override;
    void OnClick() override;
};
