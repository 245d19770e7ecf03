#pragma once
#include "game/framework/event/GameEvents.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"
#include "game/store/shop/ShopManager.h"
#include "game/store/TipPopup.h"

struct RedDotNode;

// The ways to the weekly and the monthly card: their buttons, offers and announcements.

/// Base of the two popups that sell a card.
class CardPurchasePopUp : public TipPopup {
    FIELDS(CardPurchasePopUp, TipPopup, activeOpenPanelButton, price, gift)
    engine::Ref<engine::Button> activeOpenPanelButton;  // buys
    engine::Ref<engine::Label> price;
    engine::Ref<RewardItemView> gift;  // the template of the first days' gifts

    void OnInit(const PanelData& userData) override;
    void OnUpdate() override;

protected:
    virtual IAPItemIndex Card() const = 0;

private:
    void Buy();
    void OnBought();
    ComponentPool gifts_;
};

class WeekPurchasePopUp : public CardPurchasePopUp {
    FIELDS(WeekPurchasePopUp, CardPurchasePopUp)
    void Open(const PanelData& userData) override;

protected:
    IAPItemIndex Card() const override { return IAPItemIndex::Week; }
};

class MonthPurchasePopUp : public CardPurchasePopUp {
    FIELDS(MonthPurchasePopUp, CardPurchasePopUp)
protected:
    IAPItemIndex Card() const override { return IAPItemIndex::Month; }
};

/// Tells of the weekly card.
class WeekActiveOpenPopup : public TipPopup {
    FIELDS(WeekActiveOpenPopup, TipPopup, openButton)
    engine::Ref<engine::Button> openButton;

    void OnInit(const PanelData& userData) override;
};

/// Tells of the monthly card.
class MonthActiveOpenPopup : public WeekActiveOpenPopup {
    FIELDS(MonthActiveOpenPopup, WeekActiveOpenPopup)
};

/// Base of the two buttons on the home screen: to a card's days while it runs, to its offer otherwise.
class CardEntryButton : public MainEntryBtnBase {
    FIELDS(CardEntryButton, MainEntryBtnBase, redDot)
    engine::Ref<RedDotItem> redDot;  // counts the days that wait

    void OnRedDotChange(const RedDotNode& node);

    void Awake() override;
    void Refresh() override;
    void OnClick() override;

protected:
    virtual IAPItemIndex Card() const = 0;
    template <class E> void RefreshButton(E&) { Refresh(); }
};

class WeekEntryButton : public CardEntryButton {
    FIELDS(WeekEntryButton, CardEntryButton)
    void Awake() override;

protected:
    IAPItemIndex Card() const override { return IAPItemIndex::Week; }
};

class MonthEntryButton : public CardEntryButton {
    FIELDS(MonthEntryButton, CardEntryButton)
    void Awake() override;

protected:
    IAPItemIndex Card() const override { return IAPItemIndex::Month; }
};
