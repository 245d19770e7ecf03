/*
 * Shows the sale in three places: a panel with a row of cards, a button on the home screen and one
 * beside the win dialog. All of them ask SpecialSaleManager for the state and keep none of it
 * themselves. The panel rebuilds its whole row after a claim or purchase, because each step taken
 * changes which card is first. Cards report clicks and bubbles back through delegates, and the
 * panel sees to it that one bubble at most is open. The countdowns do more than show time: when
 * one ends, the panel closes and the home button refreshes.
 */
#include "engine/ui/ScrollView.h"
#include "game/events/common/EventBasics.h"
#include "game/events/special_sale/SpecialSaleRewardItem.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/shared/format/Countdown.h"

using namespace engine;

namespace {

SpecialSaleManager& Sale() { return *SpecialSaleManager::Instance(); }

/// To the second after the sale's end, so that whoever is told then finds it closed.
void CountDown(Countdown& time, std::string afterwards, int64_t seconds = Sale().GetRemainingTime()) {
    // The manager drops fractions of a second: with 9.4 s left it says 9, and the timer runs for
    // 10, just past the end. Less than one second is passed on as 0 instead of a moment in the
    // future.
    time.Run(seconds < 1 ? 0 : Clock::Now() + (seconds + 1) * Clock::second, std::move(afterwards));
}

}  // namespace

/// The offers that are left, in a row.
class SpecialSalePanel : public CommonPanelBase {
    FIELDS(SpecialSalePanel, CommonPanelBase, countdownText, words, allTaken, nextSale, rewardContainer, item,
           scrollRect, tipBubble, tipBubbleMask, OnCloseClick)
public:
    Ref<Countdown> countdownText;
    Ref<Object> words, allTaken;  // the second when there is nothing left, with
    Ref<Countdown> nextSale;      // the time until there is again
    Ref<Object> rewardContainer;
    Ref<SpecialSaleRewardItem> item;  // the template of a card
    Ref<ScrollView> scrollRect;
    Ref<TipBubble> tipBubble;   // and of its bubble
    Ref<Object> tipBubbleMask;  // takes the touch that closes a bubble

    void OnInit(const PanelData&) override {
        // Either end makes the row out of date, that of this sale or that of the wait for the
        // next, so both close the panel and the next opening builds it afresh.
        for (const auto& time : {countdownText, nextSale}) time->ended.Add(this, &SpecialSalePanel::OnCloseClick);
        tipBubbleMask->GetOrAdd<Button>()->onClick.Add(this, &SpecialSalePanel::HideTipBubble);
        tipBubbleMask->SetActive(false);
    }
    void OnOpen(const PanelData&) override {
        RefreshUI();
        StartCountdown();
    }
    void OnClose() override {
        CommonPanelBase::OnClose();
        // Or this sale's end would close the next one as it opens.
        for (const auto& time : {countdownText, nextSale}) time->Stay({});
        HideTipBubble();
    }
    void OnGoBack() override { OnCloseClick(); }
    void OnCloseClick() { ClosePanel(); }

    void RefreshUI() {
        if (!item || !rewardContainer) return Log::Error("[SpecialSalePanel] There is no card, or no place for it.");
        // Renewed before the check for an empty list; otherwise the cards of the previous refresh
        // would be left as they were when the last offer is gone.
        rewardItems_.Renew(item, rewardContainer);
        const std::vector<SpecialSaleRewardConfig> steps = Sale().GetRemainingRewards();
        ShowWhetherAllIsTaken(steps.empty());
        if (steps.empty()) return Log::Info("[SpecialSalePanel] 没有未领取的奖励");
        // The index counts from the offer that is due, not from the start of the chain: with two
        // offers taken, the third gets index 0 and so the first background.
        for (size_t i = 0; i < steps.size(); ++i) CreateRewardItem(steps[i], int(i), i == 0, i + 1 == steps.size());
        // Laid out before scrolling, so that the position is set against the new row and not the
        // old one.
        ArrangeNow(rewardContainer);
        scrollRect->SetScrolledPart({0, 0});
    }

private:
    void StartCountdown() { CountDown(*countdownText, "00:00"); }

    void ShowWhetherAllIsTaken(bool isAllTaken) {
        allTaken->SetActive(isAllTaken);
        words->SetActive(!isAllTaken);
        countdownText->GetObject().Parent()->SetActive(!isAllTaken);
        // This timer runs only when all is taken. It counts to the next cycle's start, even while
        // the present sale is still open.
        if (isAllTaken) CountDown(*nextSale, "00:00", Sale().TimeToNextSale());
    }

    void CreateRewardItem(const SpecialSaleRewardConfig& config, int displayIndex, bool isFirst, bool isLast) {
        rewardItems_.Next<SpecialSaleRewardItem>()->SetData({.config = config,
                                                             .displayIndex = displayIndex,
                                                             .isFirst = isFirst,
                                                             .isLast = isLast,
                                                             .onClaimClick = {this, &SpecialSalePanel::OnClaimReward},
                                                             .onBuyClick = {this, &SpecialSalePanel::OnBuyReward},
                                                             .tipBubbleTemplate = tipBubble,
                                                             .onBubbleShow = {this, &SpecialSalePanel::OnBubbleShow},
                                                             .onBubbleHide = {this, &SpecialSalePanel::HideTipBubble}});
    }

    void OnClaimReward() {
        if (!Sale().ClaimFreeReward()) return RefreshUI();  // an order that was paid late has gone a step on
        OnTaken();
        // Taking the last free offer closes the panel, while buying the last paid one goes through
        // OnTaken alone and leaves the notice that all is taken.
        if (!Sale().HasRemainingRewards()) OnCloseClick();
    }

    void OnBuyReward() {
        // The second callback runs when the manager refuses to start the purchase, for instance
        // because the sale has just closed; refreshing then shows what is really due.
        Sale().ClaimPaidReward(Delegate<>(this, &SpecialSalePanel::OnTaken), [this] {
            Log::Warning("[SpecialSalePanel] 购买失败");
            RefreshUI();
        });
    }

    void OnTaken() {
        RefreshUI();
        if (!Sale().HasRemainingRewards()) Log::Info("[SpecialSalePanel] 所有奖励已领取完毕");
    }

    void OnBubbleShow(SpecialSaleRewardItem& card) {
        // Another icon of the same card uses the same bubble, so only a different card's bubble is
        // hidden here.
        if (currentShowingItem_ && !(currentShowingItem_ == &card)) currentShowingItem_->HideTipBubble();
        currentShowingItem_ = &card;
        tipBubbleMask->SetActive(true);
    }

    void HideTipBubble() {
        // The reference is emptied before the card is called, so a second call finds nothing to
        // hide. The mask goes in either case, as it would otherwise keep taking touches.
        if (const auto card = std::exchange(currentShowingItem_, {})) card->HideTipBubble();
        tipBubbleMask->SetActive(false);
    }

    ComponentPool rewardItems_;
    Ref<SpecialSaleRewardItem> currentShowingItem_;
};
REGISTER(SpecialSalePanel)

/// To the sale, from the home screen.
class SpecialSaleEntryBtn : public MainEntryBtnBase {
    FIELDS(SpecialSaleEntryBtn, MainEntryBtnBase, countdownText)
public:
    Ref<Countdown> countdownText;

    void Awake() override {
        // When time is up, Refresh finds the sale closed and hides the button.
        countdownText->ended.Add(this, &SpecialSaleEntryBtn::Refresh);
        MainEntryBtnBase::Awake();
    }
    void Refresh() override {
        const bool open = Sale().IsActivityOpen();
        if (open) UpdateCountdown();
        SetActive(open);
    }
    void UpdateCountdown() { CountDown(*countdownText, Translate("Ended")); }

    void OnClick() override {
        // Asked again on the click, since the sale may have closed after the last Refresh.
        if (!Sale().IsActivityOpen()) return Log::Info("[SpecialSaleEntryBtn] 活动未开启");
        GameModule::UI->OpenPanel(UIType::SpecialSalePanel);
    }
};
REGISTER(SpecialSaleEntryBtn)

/// The same beside the win dialog, while something is left.
class SpecialSaleSidebarBtn : public Match3Core::EventButton {
    FIELDS(SpecialSaleSidebarBtn, Match3Core::EventButton, countdownText)
public:
    Ref<Countdown> countdownText;

    // Stricter than the home button, which stays while the sale is open even if every offer has
    // been taken.
    bool IsActive() override { return Sale().CanClaimCurrent(); }
    void Init() override {
        EventButton::Init();
        UpdateCountdown();
    }
    void UpdateCountdown() { CountDown(*countdownText, Translate("Ended")); }
    /// The button stays when the sale ends, and says so.
    void ClickCallback() override {
        EventButton::ClickCallback();
        if (Sale().IsActivityOpen()) GameModule::UI->OpenPanel(UIType::SpecialSalePanel);
    }
};
REGISTER(SpecialSaleSidebarBtn)
