/*
 * Declares a sale panel with a countdown and a scrolling row, and the card that serves as template
 * for its offers. SetData gives a card its offer, its index and whether it is the last. The
 * panel's countdown and its back action both end in Close.
 */
#pragma once
#include "engine/ui/ScrollView.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/framework/ui/PanelBase.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/format/Countdown.h"

/// One offer of the chain. Only the first can be taken; the others are locked.
class SpecialSaleRewardItem : public engine::Component {
    FIELDS(SpecialSaleRewardItem, engine::Component, background, lockIcon, actionBtn, buttonText, arrowIcon, reward,
           Act)
public:
    engine::Ref<engine::Image> background;
    engine::Ref<engine::Object> lockIcon, actionBtn, arrowIcon;
    engine::Ref<engine::Label> buttonText;
    engine::Ref<RewardItemView> reward;  // the template

    void SetData(const SpecialSaleRewardConfig& step, int displayIndex, bool isLast);
    void Act();

private:
    bool isFree = false;
};

class SpecialSalePanel : public CommonPanelBase {
    FIELDS(SpecialSalePanel, CommonPanelBase, countdownText, item, scroll, Close)
public:
    engine::Ref<Countdown> countdownText;
    engine::Ref<SpecialSaleRewardItem> item;  // the template
    engine::Ref<engine::ScrollView> scroll;

    // Subscribed in OnInit and not in OnOpen, so that opening the panel does not itself add
    // another subscription to the same countdown.
    void OnInit(const PanelData& userData) override { countdownText->ended.Add(this, &SpecialSalePanel::Close); }
    void OnOpen(const PanelData& userData) override;
    void OnGoBack() override { Close(); }
    void Close() { ClosePanel(); }
    void RefreshUI();

private:
    ComponentPool rewardItems;
};
