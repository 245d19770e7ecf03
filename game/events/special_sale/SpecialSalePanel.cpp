#include "game/events/special_sale/SpecialSalePanel.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(SpecialSaleRewardItem)
REGISTER(SpecialSalePanel)

namespace {
SpecialSaleManager& Sale() { return *SpecialSaleManager::instance(); }
}  // namespace

void SpecialSaleRewardItem::SetData(const SpecialSaleRewardConfig& step, int displayIndex, bool isLast) {
    static constexpr const char* kColors[] = {"gold", "blue", "purple", "red"};
    background->sprite = Assets::Get<Sprite>(fmt::format("ui/card_{}", kColors[displayIndex % 4]));
    isFree = step.isFree;
    lockIcon->SetActive(displayIndex > 0);
    actionBtn->SetActive(displayIndex == 0);
    arrowIcon->SetActive(!isLast);
    if (!isFree) buttonText->text = IAPManager::instance()->PriceText(step.googleId, step.price);
    reward->SetActive(false);
    for (int id : step.rewardIds) {
        const auto entry = GameModule::RewardManager->GetReward(id);
        if (!entry) continue;
        const Ref<RewardItemView> view = Clone(reward, reward->GetObject().Parent());
        view->SetActive(true);
        view->SetItemInfo(*entry);
    }
}

void SpecialSaleRewardItem::Act() {
    const Ref<SpecialSalePanel> panel = GetObject().GetInParents<SpecialSalePanel>();
    if (!isFree) return Sale().ClaimPaidReward([panel] { panel->RefreshUI(); });
    if (!Sale().ClaimFreeReward()) return;
    panel->RefreshUI();
    if (!Sale().HasRemainingRewards()) panel->Close();
}

void SpecialSalePanel::OnOpen(const PanelData&) {
    RefreshUI();
    countdownText->Run(Sale().EndTime(), "00:00");
}

void SpecialSalePanel::RefreshUI() {
    rewardItems.Renew(item);
    const auto steps = Sale().GetRemainingRewards();
    for (size_t i = 0; i < steps.size(); ++i)
        rewardItems.Next<SpecialSaleRewardItem>()->SetData(steps[i], int(i), i + 1 == steps.size());
    ArrangeNow(scroll->content);
    scroll->SetScrolledPart({0, 0});
}

/// To the sale, from the home screen.
class SpecialSaleEntryBtn : public MainEntryBtnBase {
    FIELDS(SpecialSaleEntryBtn, MainEntryBtnBase, countdownText)
public:
    Ref<Countdown> countdownText;

    void Awake() override {
        countdownText->ended.Add(this, &SpecialSaleEntryBtn::Refresh);
        MainEntryBtnBase::Awake();
    }
    void Refresh() override {
        const bool open = Sale().IsActivityOpen();
        SetActive(open);
        if (open) countdownText->Run(Sale().EndTime(), "Ended");
    }
    void OnClick() override {
        if (Sale().IsActivityOpen()) GameModule::UI->OpenPanel(UIType::SpecialSalePanel);
    }
};
REGISTER(SpecialSaleEntryBtn)

/// The same beside the win dialog, while something is left.
class SpecialSaleSidebarBtn : public Match3Core::EventButton {
    FIELDS(SpecialSaleSidebarBtn, Match3Core::EventButton, countdownText)
public:
    Ref<Countdown> countdownText;

    bool IsActive() override { return Sale().IsActivityOpen() && Sale().HasRemainingRewards(); }
    void Init() override { countdownText->Run(Sale().EndTime(), "Ended"); }
    void ClickCallback() override {
        EventButton::ClickCallback();
        GameModule::UI->OpenPanel(UIType::SpecialSalePanel);
    }
};
REGISTER(SpecialSaleSidebarBtn)
