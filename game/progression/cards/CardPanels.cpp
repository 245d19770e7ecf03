#include "game/progression/cards/CardPanels.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"

using namespace engine;
using RewardState = BonusCard::RewardState;

REGISTER(WeeklyItemView)
REGISTER(WeeklyPanel)
REGISTER(MonthPanel)

namespace {
WeeklyMonthBonusManager& Cards() { return *GameModule::WeeklyMonthBonusManager.Get(); }
}  // namespace

// --- a day ---

void WeeklyItemView::Init(const RewardList& reward, int day, RewardState dayState, bool isMissed) {
    index = day;
    state = dayState;
    watchAd = isMissed;
    QzUtil::ChangeText(dayText, index + 1);
    reward.ShowIn(itemImage, itemNumText);
    const bool isBox = reward.rewards.size() != 1;
    QzUtil::SetActive(tipImage, isBox);
    QzUtil::SetActive(itemNumTextBg, !isBox);
    if (isBox) itemImage->GetObject().SetSize({175, 175});
    ShowState();
}

void WeeklyItemView::ShowState() {
    const bool isLocked = state == RewardState::Locked;
    itemNumTextBg->sprite = itemTextBgSprites[isLocked];
    dayBg->sprite = dayBgSprites[isLocked];
    QzUtil::SetActive(lockIcon, isLocked);
    QzUtil::SetActive(std::vector{itemClaimIcon, dayCliamIcon}, state == RewardState::Claimed);
    QzUtil::SetActive(adIcon, state == RewardState::Unlocked && watchAd);
    QzUtil::SetActive(std::vector{claimIcon, dayCurrentIcon}, IsCurrent());
}

void WeeklyItemView::OnClick() {
    CardPanel& panel = *GetInParents<CardPanel>();
    if (state == RewardState::Locked) return panel.ShowTipBubble(panel.RewardOf(index).rewards, GetObject());
    panel.Claim(index, watchAd, [self = Ref<WeeklyItemView>(this), &card = panel.Card()] {
        card.Announce();
        if (self) self->ShowPopupReward();
    });
}

void WeeklyItemView::ShowPopupReward() {
    CardPanel& panel = *GetInParents<CardPanel>();
    PopupReward(panel.RewardOf(index));
    state = RewardState::Claimed;
    ShowState();
    panel.ShowClaimBtn();
}

// --- all days ---

void CardPanel::OnInit(const PanelData& userData) {
    TipPopup::OnInit(userData);
    for (int i = 0; i < Card().kind.days; ++i) items.push_back(i ? Clone(day, itemParent) : day);
}

void CardPanel::Open(const PanelData& userData) {
    TipPopup::Open(userData);
    CloseTipBubble();
    Refresh();
    RrefreshTime();
}

void CardPanel::Refresh() {
    shownDay_ = Clock::Today();
    Cards().UpdateUnlockState();
    int firstOpen = -1, lastClaimed = 0;
    for (int i = 0; i < int(items.size()); ++i) {
        const RewardState state = Card().GetState(i);
        items[size_t(i)]->Init(RewardOf(i), i, state, !Card().IsToday(i));
        if (state == RewardState::Claimed) lastClaimed = i;
        if (state == RewardState::Unlocked && firstOpen < 0) firstOpen = i;
    }
    ScrollRectExtensions::ScrollToItem(scrollRect, firstOpen > 0 ? firstOpen : lastClaimed, 0.2f);
    ShowClaimBtn();
}

void CardPanel::ShowClaimBtn() {
    const auto today = std::ranges::find_if(items, [](const auto& item) { return item->IsCurrent(); });
    cliamButton->SetActive(today != items.end());
    cliamButton->onClick.Clear();
    if (today != items.end()) cliamButton->onClick.Add(*today, &WeeklyItemView::OnClick);
}

void CardPanel::OnUpdate() {
    RrefreshTime();
    if (shownDay_ != Clock::Today()) Refresh();
}

void CardPanel::Close() {
    TipPopup::Close();
    Card().Announce();
}

PanelData CardPanel::SampleData() {
    if (Card().CanBuy()) {
        Card().Restart(Clock::Today() - 2 * Clock::day);
        Card().ClaimReward(0, false, {});
    }
    return {};
}

// --- the two cards ---

BonusCard& WeeklyPanel::Card() const { return Cards().Weekly; }
RewardList WeeklyPanel::RewardOf(int index) const { return Cards().GetWeeklyReward(index); }
int64_t WeeklyPanel::RemainingTime() const { return Cards().CalcWeeklyRemainingTime(); }
void WeeklyPanel::Claim(int index, bool watchAd, std::function<void()> whenPaid) {
    Cards().ClaimWeeklyReward(index, watchAd, std::move(whenPaid));
}

BonusCard& MonthPanel::Card() const { return Cards().Month; }
RewardList MonthPanel::RewardOf(int index) const { return Cards().GetMonthReward(index); }
int64_t MonthPanel::RemainingTime() const { return Cards().CalcMonthRemainingTime(); }
void MonthPanel::Claim(int index, bool watchAd, std::function<void()> whenPaid) {
    Cards().ClaimMonthReward(index, watchAd, std::move(whenPaid));
}
