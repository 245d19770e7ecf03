/*
 * Draws one offer as a card and passes its clicks on to the panel. SetData stores the setup and
 * redraws everything from it, so a card can be reused for another offer. The card grants and buys
 * nothing itself; it calls the delegates it was given. Its bubble is made on first use and lives
 * outside the card, which therefore has to remove it.
 */
#include "game/events/special_sale/SpecialSaleRewardItem.h"

#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"

using namespace engine;

REGISTER(SpecialSaleRewardItem)

void SpecialSaleRewardItem::SetData(Setup setup) {
    setup_ = std::move(setup);
    RefreshUI();
}

void SpecialSaleRewardItem::RefreshUI() {
    const SpecialSaleRewardConfig& step = setup_.config;
    UpdateBackground();
    DisplayRewardIcons();
    lockIcon->SetActive(!setup_.isFirst);
    arrowIcon->SetActive(!setup_.isLast);
    actionBtn->interactable = setup_.isFirst;
    // Cleared because a redrawn card still has its earlier handler, and one click would then call
    // both.
    actionBtn->onClick.Clear();
    actionBtn->onClick.Add(
        this, step.isFree ? &SpecialSaleRewardItem::OnClaimButtonClick : &SpecialSaleRewardItem::OnBuyButtonClick);
    if (step.isFree) return;
    buttonText->key.clear();
    buttonText->text = step.price;
}

void SpecialSaleRewardItem::UpdateBackground() {
    if (const auto sprite = SpecialSaleManager::Instance()->config().GetBackgroundSprite(setup_.displayIndex))
        backgroundImage->sprite = sprite;
}

void SpecialSaleRewardItem::DisplayRewardIcons() {
    const std::vector<int>& ids = setup_.config.rewardIds;
    icons_.Renew(reward);
    for (size_t i = 0; i < ids.size(); ++i) {
        const std::optional<Reward> entry = GameModule::RewardManager->GetReward(ids[i]);
        if (!entry) continue;
        const Ref<Object> icon = icons_.Next();
        // One or two ids share the first container. Of five, the first two go to the second
        // container and the other three to the third. Ids without a reward are skipped but still
        // count here.
        icon->SetParent((ids.size() <= 2 ? rewardContainer1 : i < 2 ? rewardContainer2 : rewardContainer3).Get());
        icon->Get<RewardItemView>()->SetItemInfo(*entry);
        // Only a package has contents to tell, so other icons get no button.
        if (entry->RewardType != RewardType::Package || !setup_.tipBubbleTemplate) continue;
        icon->Get<Image>()->touchable = true;
        icon->GetOrAdd<Button>()->onClick.Add(this, [this, id = ids[i], at = icon.Get()] { ShowTipBubble(id, *at); });
    }
}

void SpecialSaleRewardItem::OnClaimButtonClick() {
    if (setup_.isFirst && setup_.config.isFree) setup_.onClaimClick();
}

void SpecialSaleRewardItem::OnBuyButtonClick() {
    if (setup_.isFirst && !setup_.config.isFree) setup_.onBuyClick();
}

/// The bubble stands beside its template, where the row's edges do not cut it.
void SpecialSaleRewardItem::ShowTipBubble(int packageId, const Object& icon) {
    if (!tipBubble_) tipBubble_ = Clone(setup_.tipBubbleTemplate, setup_.tipBubbleTemplate->GetObject().Parent());
    std::vector<Reward> contents;
    GameModule::RewardManager->TryGetRewards(packageId, contents);
    tipBubble_->Show(contents, icon);
    // Told after showing, so that the panel can hide another card's bubble and raise its mask.
    setup_.onBubbleShow(*this);
}

void SpecialSaleRewardItem::HideTipBubble() {
    if (tipBubble_) tipBubble_->SetActive(false);
}

void SpecialSaleRewardItem::OnDestroy() {
    if (!tipBubble_) return;
    // Only an open bubble is reported, since the panel's answer closes whichever bubble is
    // showing, perhaps another card's.
    if (tipBubble_->IsActive()) setup_.onBubbleHide();
    // The bubble hangs under its template's parent, so it would outlive the card if it were not
    // destroyed here.
    Destroy(Ref<Object>(&tipBubble_->GetObject()));
}
