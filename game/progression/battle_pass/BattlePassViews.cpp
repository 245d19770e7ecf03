#include "game/progression/battle_pass/BattlePassViews.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/battle_pass/BattlePassPanel.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(BattlePassCell)
REGISTER(BattlePassTierView)
REGISTER(BattlePassTailItemView)
REGISTER(BattlePassRewardItemView)

namespace {
BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }

bool IsClaimed(const std::map<int32_t, BattlePassManager::TierRewardState>& states, int tier) {
    return states.contains(tier) && states.at(tier) == BattlePassManager::TierRewardState::Claimed;
}
}  // namespace

// --- a tier ---

void BattlePassCell::Show(const RewardList& reward, bool isClaimed, bool canClaim) {
    reward.ShowIn(rewardIcon, numText);
    QzUtil::SetActive(remindIcon, reward.rewards.size() > 1);
    QzUtil::SetActive(overlay, isClaimed);
    QzUtil::SetActive(checkmarkIcon, isClaimed);
    QzUtil::SetActive(tipsIcon, canClaim);
    QzUtil::SetActive(bgFx, canClaim);
}

void BattlePassTierView::Refresh() {
    const BattlePassManager::Season* season = Manager().currentBattlePassModel();
    if (!season) return;
    QzUtil::ChangeText(levelNumText, tierIndex);
    QzUtil::SetActive(unLocklevelNumBg, tierIndex <= season->battlePassUnlockLevel);
    QzUtil::SetActive(way, tierIndex <= season->battlePassUnlockLevel);
    QzUtil::SetActive(premiumLockIcon, !season->ownsBattlePass);
    freeRewardPanel->Show(Manager().GetFreeReward(tierIndex), IsClaimed(season->freeRewardStates, tierIndex),
                          Manager().CanClaim(tierIndex, true));
    premiumRewardPanel->Show(Manager().GetPremiumReward(tierIndex), IsClaimed(season->premiumRewardStates, tierIndex),
                             Manager().CanClaim(tierIndex, false));
}

void BattlePassTierView::OnButtonClick(bool isFree) {
    if (!isFree && tierIndex == 0) return;  // it comes with the purchase
    const RewardList reward = isFree ? Manager().GetFreeReward(tierIndex) : Manager().GetPremiumReward(tierIndex);
    const Ref<BattlePassCell>& cell = isFree ? freeRewardPanel : premiumRewardPanel;
    if (!Manager().ClaimReward(tierIndex, isFree))
        return GetInParents<BattlePassPanel>()->ShowTipBubble(reward.rewards, cell->GetObject());
    PopupReward(reward, isFree);
    Refresh();
}

void BattlePassTierView::PopupReward(const RewardList& reward, bool isFree) {
    const Ref<BattlePassCell>& cell = isFree ? freeRewardPanel : premiumRewardPanel;
    reward.Celebrate(cell->rewardIcon, cell->claimFx);
}

// --- the bank ---

void BattlePassTailItemView::Init(bool isOwn, int bankClaimCount) {
    panelButton->onClick.Clear();
    panelButton->onClick.Add(this, &BattlePassTailItemView::OpenBox);
    buyButton->onClick.Clear();
    buyButton->onClick.Add(GetInParents<BattlePassPanel>(), &BattlePassPanel::BuyPass);
    Refresh(isOwn, bankClaimCount);
}

void BattlePassTailItemView::Refresh(bool isOwn, int bankClaimCount) {
    bankCount = bankClaimCount;
    QzUtil::SetActive(buyButtonGroup, !isOwn);
    QzUtil::SetActive(numberGroup, bankCount != 0);
    QzUtil::ChangeText(numberText, bankCount);
}

void BattlePassTailItemView::OpenBox() {
    const RewardList box = Manager().GetPremiumReward(BattlePassManager::bank);
    if (!Manager().ClaimBankReward(BattlePassManager::bank))
        return GetInParents<BattlePassPanel>()->ShowTipBubble(box.rewards, *boxIconTransform);
    GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{box.rewards, box.iconPath});
    Refresh(true, Manager().currentBattlePassModel()->bankClaimCount);
}

void BattlePassRewardItemView::SetIcon(const Ref<Sprite>& sprite) {
    if (!icon) return;
    icon->sprite = sprite;
    SetActive(true);
}
