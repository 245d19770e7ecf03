#include "game/progression/cards/CardPanels.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/tables/Tables.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(CardDayView)
REGISTER(CardPanel)
REGISTER(CardPurchasePopUp)
REGISTER(CardEntryButton)

namespace {
bool IsWeek(IAPItemIndex card) { return card == IAPItemIndex::Week; }
BonusCard& CardOf(IAPItemIndex card) { return GameModule::WeeklyMonthBonusManager->Of(card); }
const cfg::ShopItem& ProductOf(IAPItemIndex card) { return GameModule::DataTable->Table().TbShop[int(card)]; }
UIType PanelOf(IAPItemIndex card) { return IsWeek(card) ? UIType::WeeklyBonusPanel : UIType::MonthBonusPanel; }
UIType OfferOf(IAPItemIndex card) { return IsWeek(card) ? UIType::WeekPurchasePopUp : UIType::MonthPurchasePopUp; }
}  // namespace

// --- the days ---

void CardDayView::Show(int day) {
    index = day;
    const BonusCard& card = GetInParents<CardPanel>()->Card();
    const auto state = card.GetState(day);
    const bool open = state == BonusCard::RewardState::Unlocked, missed = card.IsMissed(day);
    card.GetReward(day).ShowIn(icon, amount);
    dayText->text = std::to_string(day + 1);
    dayBg->sprite = Assets::Get<Sprite>(open && !missed ? "ui/card_gold" : "ui/card_white");
    lockIcon->SetActive(state == BonusCard::RewardState::Locked);
    claimed->SetActive(state == BonusCard::RewardState::Claimed);
    adIcon->SetActive(open && missed);
    today->SetActive(open && !missed);
}

void CardDayView::OnClick() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    CardPanel& panel = *GetInParents<CardPanel>();
    const RewardList reward = panel.Card().GetReward(index);
    const bool paying = panel.Card().ClaimReward(index, [self = Ref<CardDayView>(this), reward] {
        if (self) reward.Celebrate(self->icon);
    });
    if (!paying && lockIcon->IsActiveSelf()) panel.tipBubble->Show(reward.rewards, GetObject());
}

BonusCard& CardPanel::Card() const { return CardOf(card); }

void CardPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    for (int i = 0; i < Card().kind.days; ++i) items.push_back(i ? Clone(day, day->GetObject().Parent()) : day);
    Card().changed.Add(this, &CardPanel::Refresh);
}

void CardPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    timeText->Run(Card().StartTime() + Card().kind.days * Clock::day);
    Refresh();
}

void CardPanel::Refresh() {
    bool canClaim = false;
    for (int i = 0; i < int(items.size()); ++i) {
        items[size_t(i)]->Show(i);
        canClaim = canClaim || items[size_t(i)]->today->IsActiveSelf();
    }
    claimButton->SetActive(canClaim);
}

void CardPanel::ClaimToday() {
    for (const auto& item : items)
        if (item->today->IsActiveSelf()) return item->OnClick();
}

PanelData CardPanel::SampleData() {
    Card().Buy();
    return {};
}

// --- the offer ---

void CardPurchasePopUp::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    price->text = IAPManager::instance()->PriceText(ProductOf(card).GoogleId, ProductOf(card).ButtonText);
    // Who looks at the weekly card hears of the monthly one after the next level, once.
    if (IsWeek(card) && GuideManager::Once(&GuideModel::isOpenMonthGuide))
        PopupQueueData::AddDataToQueue({UIType::MonthActiveOpenPopup, {}});
}

void CardPurchasePopUp::Buy() {
    ProductAnalyticsTrack::IndependentEventRecord(IsWeek(card) ? "weeklyclick1" : "monthclick1");
    IAPManager::instance()->BuyProduct(ProductOf(card).GoogleId,
                                       [self = Ref<CardPurchasePopUp>(this), card = card](const auto&) {
                                           if (self) self->ClosePanel();
                                           GameModule::UI->OpenPanel(PanelOf(card));
                                       });
}

// --- on the home screen ---

void CardEntryButton::Refresh() { SetActive(CardOf(card).IsUnlock() && ABTestConfig::AdsConfigV26 != 3); }

void CardEntryButton::OnClick() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    if (!CardOf(card).IsRunning()) return GameModule::UI->OpenPanel(OfferOf(card));
    ProductAnalyticsTrack::IndependentEventRecord(IsWeek(card) ? "homeweekly1" : "homemonth1");
    GameModule::UI->OpenPanel(PanelOf(card));
}
