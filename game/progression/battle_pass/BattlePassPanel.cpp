/*
 * Shows the season's track, while the progress itself lives in the manager. Opening the panel
 * draws the old state, then opens in the manager the tiers that the keys pay for, and only
 * afterwards replays the recorded steps as an animation. While that runs the mask is up, which
 * holds off the back button and refreshes from events. The routine ends with a full refresh and
 * takes the mask down. A new season runs the whole opening again.
 */
#include "game/progression/battle_pass/BattlePassPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/framework/ui/UIManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BattlePassPanel)

namespace {
BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }
}  // namespace

void BattlePassPanel::OnInit(const PanelData& userData) {
    ScalePopupPanelBase::OnInit(userData);
    tailFXStart_ = tailFXTrans->LocalPosition();
    // Tier 0 is the template itself and tiers 1 to 30 are its clones, so a view's place in
    // m_TierViews equals its tierIndex.
    for (int tier = 0; tier <= BattlePassManager::lastTier; ++tier) {
        m_TierViews.push_back(tier ? Clone(firstItem, itemParent) : firstItem);
        m_TierViews.back()->tierIndex = tier;
    }
    tailItem->GetObject().SetSiblingIndex(-1);
    GameModule::Event->Subscribe(this, &BattlePassPanel::OnNews<ShopPanelRreshEventArgs>);
    GameModule::Event->Subscribe(this, &BattlePassPanel::OnNews<BattlePassRreshEventArgs>);
    GameModule::Event->Subscribe(this, &BattlePassPanel::OnSeason);
}

// Reads the manager afresh, so a stored result is a snapshot of that moment. Without a season need
// is 1 and not 0, because Part() divides by it.
BattlePassPanel::Keys BattlePassPanel::Present() {
    const auto* season = Manager().currentBattlePassModel();
    if (!season) return {0, 1, 0};
    return {season->playerKeyCount, Manager().GetNextLevelNeedKeyNum(), season->battlePassUnlockLevel};
}

void BattlePassPanel::ShowTexts(Keys keys) {
    progressText->text = fmt::format("{0}/{1}", keys.count, keys.need);
    // Names the tier being worked towards: with tier 4 open it shows 5.
    progressNumText->text = std::to_string(keys.level + 1);
}

void BattlePassPanel::Refresh() {
    // Comes first, since it can change the reward states that the tier views read next.
    Manager().CheckUnLockBattlePass();
    for (const auto& tier : m_TierViews) tier->Refresh();
    ShowTexts(Present());
    progressFillImage->Set(Present().Part());
    SetRemainTime();
    notOwnedGroup->SetActive(Manager().GetBattlePassState() == BattlePassState::NoPurchased);
    RefrehTailItem();
}

void BattlePassPanel::SetRemainTime() {
    if (Manager().IsTimeOver()) return timeText->leftTimeText->SetKey("Finish!");  // rewards may still be fetched
    timeText->Refresh(Manager().TimeLeft());
}

void BattlePassPanel::RefrehTailItem() {
    if (const auto* season = Manager().currentBattlePassModel())
        tailItem->Init(Manager().GetBattlePassState() != BattlePassState::NoPurchased, season->bankClaimCount);
}

void BattlePassPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::Chains);
    help->SetActive(false);
    CloseTipBubble();
    Refresh();
    HangChain(Present().level, 0.2f);
    chainView->Play("Hanging");
    std::vector<Keys> steps;  // the tiers open now; what follows only shows it
    while (Manager().UnLockBattlePassTier()) steps.push_back(Present());
    // A change of season can run Open during an animation. The old routine has to end first, or it
    // would go on showing its own steps and take down the new mask.
    StopRoutines();
    mask->SetActive(!steps.empty());
    if (!steps.empty()) Start(PlayUnlocks(std::move(steps)));
}

void BattlePassPanel::OnClose() {
    ScalePopupPanelBase::OnClose();
    GameModule::Event->Fire(BattlePassClaimRewardEventArgs::Create());
}

void BattlePassPanel::OnGoBack() {
    if (!mask->IsActiveSelf()) ScalePopupPanelBase::OnGoBack();
}

/// Any touch closes it, one on its own button too.
void BattlePassPanel::OnUpdate() {
    SetRemainTime();
    if (!Touches::HasNewPress()) return;
    // Remembers whether this press closed the help. If it was on the help's button, ShowHelp finds
    // the flag, clears it and leaves the help closed instead of opening it again.
    hasTouchClosedHelp_ = help->IsActiveSelf();
    help->SetActive(false);
}

void BattlePassPanel::ShowHelp() {
    if (std::exchange(hasTouchClosedHelp_, false)) return;
    const bool isOwner = Manager().GetBattlePassState() == BattlePassState::Purchased;
    help->GetInChildren<Label>(true)->SetKey(isOwner ? "PassHelpOwner" : "PassHelp");
    help->SetActive(true);
}

void BattlePassPanel::BuyPass() {
    ClosePanel();
    GameModule::UI->OpenPanel(UIType::BattlePassPurchasePopUp);
}

// --- the chain ---

void BattlePassPanel::HangChain(int level, float scrollSeconds) {
    // One child precedes tier 0, so tier n sits at index n + 1 and the chain right behind it at n
    // + 2: level 5 gives 7. Level 31, the bank, is capped to 30 here and hides the chain below.
    chainItem->SetSiblingIndex(std::min(level, BattlePassManager::lastTier) + 2);
    chainView->SetActive(level < BattlePassManager::bank);
    // The scroll needs the positions that result from the chain's new place.
    ArrangeNow(itemParent);
    ScrollRectExtensions::ScrollToItem(scrollRect, level < 10 ? level : level + 2, scrollSeconds);
}

void BattlePassPanel::LateUpdate() { chainView->GetObject().SetPosition(chainItem->Position()); }

Routine BattlePassPanel::FillTo(float part) {
    co_await Tween::Value(progressFillImage->value, part, [this](float now) { progressFillImage->Set(now); })
        .Over(0.5f)
        .With(progressFillImage);
}

// Expects at least one step, because it reads the last one after the loop.
Routine BattlePassPanel::PlayUnlocks(std::vector<Keys> steps) {
    co_await Seconds(0.2f);
    co_await Tween::Scale(progressGroup, 1.1f).Over(0.3f);
    co_await Tween::Scale(progressGroup, 1).Over(0.075f);
    for (const Keys& step : steps) {
        co_await FillTo(1);
        co_await Tween::Scale(numberBgTrans, 1.1f).Over(0.15f);
        co_await Tween::Scale(numberBgTrans, 1).Over(0.3f);
        ShowTexts(step);
        numberFx->SetActive(false);
        numberFx->SetActive(true);
        QzSoundSystem::Play(SFXType::UnlockChains);
        co_await Seconds(0.5f);
        progressFillImage->Set(0);
    }
    // The bar ends at what is left after the last tier: 2 keys with 5 needed stop it at 0.4.
    co_await FillTo(steps.back().Part());
    numberFx->SetActive(false);
    co_await Seconds(0.5f);
    if (chainView->GetObject().IsActiveSelf()) co_await MoveChain(steps.back().level);
    Refresh();
    mask->SetActive(false);
}

/// A key flies to the lock; the chain gives way, and closes again further on.
Routine BattlePassPanel::MoveChain(int level) {
    // The previous flight left the key at the lock.
    tailFXTrans->SetLocalPosition(tailFXStart_);
    tailFXTrans->SetActive(true);
    const std::vector<Vec3> way{midTransPos->Position(), lockImageTrans->Position()};
    co_await Tween::Path(tailFXTrans, way).Over(0.6f).Ease(Ease::InCubic);
    tailFXTrans->SetActive(false);
    QzSoundSystem::Play(SFXType::Chains);
    chainView->Play("BattlePassChainOut");
    co_await Seconds(1.15f);
    HangChain(level, 0.4f);
    co_await Seconds(0.5f);
    QzSoundSystem::Play(SFXType::Chains);
    chainView->Play("BattlePassChainIn");
}

PanelData BattlePassPanel::SampleData() {
    Manager().GetKey(7);
    return {};
}
