/*
 * Draws the tiers and the bank of the track from the manager's current season and passes taps back
 * to it as claims. The views keep no reward state of their own: the manager decides whether a
 * claim succeeds, and a refused one shows the contents in the panel's tip bubble instead. Both
 * views find that panel among their parents, so they have to be placed below it.
 */
#include "game/progression/battle_pass/BattlePassViews.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/battle_pass/BattlePassPanel.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(BattlePassTierView)
REGISTER(BattlePassTailItemView)
REGISTER(BattlePassRewardItemView)

namespace {
BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }

// A tier without an entry counts as not claimed; testing for it first keeps at() from throwing.
bool IsClaimed(const std::map<int32_t, BattlePassManager::TierRewardState>& states, int tier) {
    return states.contains(tier) && states.at(tier) == BattlePassManager::TierRewardState::Claimed;
}
}  // namespace

// --- a tier ---

void BattlePassTierView::Refresh() {
    const BattlePassManager::Season* season = Manager().currentBattlePassModel();
    // Without a season the view keeps the look it had.
    if (!season) return;
    QzUtil::ChangeText(levelNumText, tierIndex);
    QzUtil::SetActive(unLocklevelNumBg, tierIndex <= season->battlePassUnlockLevel);
    QzUtil::SetActive(way, tierIndex <= season->battlePassUnlockLevel);
    QzUtil::SetActive(premiumLockIcon, !season->ownsBattlePass);
    RefreshFreeCell(IsClaimed(season->freeRewardStates, tierIndex));
    RefreshPremiumCell(IsClaimed(season->premiumRewardStates, tierIndex));
}

void BattlePassTierView::RefreshFreeCell(bool isClaimed) {
    const RewardList reward = Manager().GetFreeReward(tierIndex);
    reward.ShowIn(freeTimeRewardIcon, freeRewardNumText);
    QzUtil::SetActive(freeRemindIcon, reward.rewards.size() > 1);
    QzUtil::SetActive(std::vector{freeOverlay, freeCheckmarkIcon}, isClaimed);
    // Claimed and claimable are asked separately, so a tier that is neither shows its reward
    // without overlay or glitter.
    QzUtil::SetActive(std::vector{freeTipsIcon, freeBgFx, freeUIPsUnClock}, Manager().CanClaim(tierIndex, true));
}

void BattlePassTierView::RefreshPremiumCell(bool isClaimed) {
    const RewardList reward = Manager().GetPremiumReward(tierIndex);
    reward.ShowIn(premiumRewardIcon, premiumNumText);
    QzUtil::SetActive(premiumRemindIcon, reward.rewards.size() > 1);
    QzUtil::SetActive(std::vector{premiumOverlay, premiumCheckmarkIcon}, isClaimed);
    QzUtil::SetActive(std::vector{premiumTipsIcon, premiumBgFx, premiumUIPsUnClock},
                      Manager().CanClaim(tierIndex, false));
}

void BattlePassTierView::OnButtonClick(bool isFree) {
    if (!isFree && tierIndex == 0) return;  // it comes with the purchase
    // Read before the claim, so that the same list serves the tip after a refusal and the
    // celebration after a success.
    const RewardList reward = isFree ? Manager().GetFreeReward(tierIndex) : Manager().GetPremiumReward(tierIndex);
    if (!Manager().ClaimReward(tierIndex, isFree))
        return GetInParents<BattlePassPanel>()->ShowTipBubble(reward.rewards,
                                                              isFree ? *freeRewardPanel : *premiumRewardPanel);
    PopupReward(reward, isFree);
    Refresh();
}

void BattlePassTierView::PopupReward(const RewardList& reward, bool isFree) {
    // On the free side the rising picture is a different image from the one in the cell,
    // freeTimeRewardIcon; the premium side uses one image for both.
    reward.Celebrate(isFree ? freeRewardIcon : premiumRewardIcon, isFree ? freeClaimFx : premiumClaimFx);
}

// --- the bank ---

void BattlePassTailItemView::Init(bool isOwn, int bankClaimCount) {
    // The panel calls Init at each of its refreshes. Without clearing, three refreshes would leave
    // three listeners, and one tap would try to open three boxes.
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
    // The count is read again because the claim may have changed it; bankClaimCount from the last
    // Init would be out of date.
    Refresh(true, Manager().currentBattlePassModel()->bankClaimCount);
}

void BattlePassRewardItemView::SetIcon(const Ref<Sprite>& sprite) {
    // Without an image the object is not activated either.
    if (!icon) return;
    icon->sprite = sprite;
    SetActive(true);
}
