#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "game/progression/cards/BonusCard.h"
#include "game/progression/TipBubble.h"
#include "game/shared/format/TimeLeftUI.h"
#include "game/store/TipPopup.h"

/// One day of a card, weekly or monthly.
class WeeklyItemView : public engine::Component {
    FIELDS(WeeklyItemView, engine::Component, itemImage, itemNumText, itemNumTextBg, itemTextBgSprites, dayBg,
           dayBgSprites, dayText, lockIcon, itemClaimIcon, dayCliamIcon, adIcon, claimIcon, dayCurrentIcon, tipImage,
           claimBtn)
    engine::Ref<engine::Image> itemImage, itemNumTextBg, dayBg;
    engine::Ref<engine::Label> itemNumText, dayText;
    std::array<engine::Ref<engine::Sprite>, 2> itemTextBgSprites, dayBgSprites;  // the second while it is locked
    engine::Ref<engine::Object> lockIcon;
    engine::Ref<engine::Object> itemClaimIcon, dayCliamIcon;  // it was taken
    engine::Ref<engine::Object> adIcon;                       // it was missed
    engine::Ref<engine::Object> claimIcon, dayCurrentIcon;    // it is today's
    engine::Ref<engine::Object> tipImage;                     // it holds several things
    engine::Ref<engine::Button> claimBtn;

    int index = 0;
    BonusCard::RewardState state = BonusCard::RewardState::Locked;
    bool watchAd = false;

    void Init(const RewardList& reward, int day, BonusCard::RewardState dayState, bool isMissed);
    bool IsCurrent() const { return !watchAd && state == BonusCard::RewardState::Unlocked; }
    void OnClick();
    void ShowPopupReward();
    void PopupReward(const RewardList& reward) { reward.Celebrate(itemImage); }

    void Awake() override { claimBtn->onClick.Add(this, &WeeklyItemView::OnClick); }

private:
    void ShowState();
};

/// Base of the two panels with all days of a card that runs.
class CardPanel : public TipPopup {
    FIELDS(CardPanel, TipPopup, day, itemParent, scrollRect, tipBubble, timeText, cliamButton)
    engine::Ref<WeeklyItemView> day;  // the template
    engine::Ref<engine::Object> itemParent;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<TipBubble> tipBubble;
    engine::Ref<TimeLeftUI> timeText;
    engine::Ref<engine::Button> cliamButton;
    std::vector<engine::Ref<WeeklyItemView>> items;

    virtual BonusCard& Card() const = 0;
    virtual RewardList RewardOf(int index) const = 0;
    virtual void Claim(int index, bool watchAd, std::function<void()> whenPaid) = 0;
    virtual int64_t RemainingTime() const = 0;

    void Refresh();
    void RrefreshTime() { timeText->Refresh(RemainingTime()); }
    /// It takes today's reward, and is seen only while that waits.
    void ShowClaimBtn();
    void ShowTipBubble(const std::vector<Reward>& rewards, const engine::Object& at) { tipBubble->Show(rewards, at); }
    void CloseTipBubble() { tipBubble->Close(); }

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnUpdate() override;
    void Close() override;
    PanelData SampleData() override;

private:
    int64_t shownDay_ = 0;
};

class WeeklyPanel : public CardPanel {
    FIELDS(WeeklyPanel, CardPanel)
    BonusCard& Card() const override;
    RewardList RewardOf(int index) const override;
    void Claim(int index, bool watchAd, std::function<void()> whenPaid) override;
    int64_t RemainingTime() const override;
};

class MonthPanel : public CardPanel {
    FIELDS(MonthPanel, CardPanel)
    BonusCard& Card() const override;
    RewardList RewardOf(int index) const override;
    void Claim(int index, bool watchAd, std::function<void()> whenPaid) override;
    int64_t RemainingTime() const override;
};
