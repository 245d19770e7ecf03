#include "game/progression/battle_pass/BattlePassPanel.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(BattlePassCell)
REGISTER(BattlePassTierView)
REGISTER(BattlePassPanel)

namespace {
BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }
}  // namespace

// --- a tier ---

void BattlePassCell::Show(int tier) {
    tierIndex = tier;
    const auto* season = Manager().CurrentSeason();
    const bool open = season && tier <= season->battlePassUnlockLevel, canClaim = Manager().CanClaim(tier, isFree);
    Manager().GetReward(tier, isFree).ShowIn(icon, amount);
    claimable->SetActive(canClaim);
    claimed->SetActive(open && !canClaim && (isFree || Manager().IsOwned()));
    lock->SetActive(!isFree && !Manager().IsOwned());
}

void BattlePassCell::OnButtonClick() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    const RewardList reward = Manager().GetReward(tierIndex, isFree);
    if (Manager().ClaimReward(tierIndex, isFree)) {
        reward.Celebrate(icon);
        Show(tierIndex);
    } else if (!claimed->IsActiveSelf()) {
        GetInParents<BattlePassPanel>()->tipBubble->Show(reward.rewards, GetObject());
    }
}

void BattlePassTierView::Show(int tier) {
    const auto* season = Manager().CurrentSeason();
    const bool open = season && tier <= season->battlePassUnlockLevel;
    levelNumText->text = std::to_string(tier);
    numberBg->sprite = Assets::Get<Sprite>(open ? "ui/badge_green" : "ui/badge_blue");
    way->SetActive(open);
    free->Show(tier);
    premium->Show(tier);
}

// --- the panel ---

void BattlePassPanel::OnInit(const PanelData& userData) {
    ScalePopupPanelBase::OnInit(userData);
    for (int i = 0; i <= BattlePassManager::lastTier; ++i)
        m_TierViews.push_back(i ? Clone(tier, scrollRect->content) : tier);
    tailItem->SetSiblingIndex(-1);
    chainItem->SetSiblingIndex(-1);
}

BattlePassPanel::Keys BattlePassPanel::Present() {
    const auto* season = Manager().CurrentSeason();
    if (!season) return {0, 1, 1};
    return {season->playerKeyCount, Manager().GetNextLevelNeedKeyNum(), season->battlePassUnlockLevel + 1};
}

void BattlePassPanel::Show(Keys keys) {
    progress->Set(float(keys.count) / float(keys.need));
    progressText->text = fmt::format("{}/{}", keys.count, keys.need);
    progressNumText->text = std::to_string(std::min(keys.tier, BattlePassManager::lastTier));
}

void BattlePassPanel::Refresh() {
    for (size_t i = 0; i < m_TierViews.size(); ++i) m_TierViews[i]->Show(int(i));
    const auto* season = Manager().CurrentSeason();
    const int boxes = season ? season->bankClaimCount : 0;
    bankNumber->SetActive(boxes > 0);
    bankCount->text = std::to_string(boxes);
    notOwnedGroup->SetActive(Manager().CanBuy());
    timeText->Run(Manager().EndTime());
    Show(Present());
}

void BattlePassPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::Chains);
    help->SetActive(false);
    Refresh();
    const Keys before = Present();
    HangChain(before.tier);
    ScrollToTier(before.tier, 0.2f);
    std::vector<Keys> steps;  // the tiers open now; what follows only shows it
    while (Manager().UnLockBattlePassTier()) steps.push_back(Present());
    if (!steps.empty()) Start(PlayUnlocks(before, std::move(steps)));
}

Routine BattlePassPanel::PlayUnlocks(Keys before, std::vector<Keys> steps) {
    const auto block = MaskPanel::Block();
    const auto fill = [this](float part) { progress->Set(part); };
    co_await Seconds(0.6f);  // it has come in
    float from = float(before.count) / float(before.need);
    for (const Keys& step : steps) {
        co_await Tween::Value(std::min(from, 1.f), 1, fill).Over(0.5f).With(progress);
        QzSoundSystem::Play(SFXType::UnlockChains);
        Tween::PunchScale(numberBg, Vec3(0.35f), 2).Over(0.45f);
        Show({0, step.need, step.tier});
        from = 0;
        co_await Seconds(0.5f);
    }
    const Keys now = steps.back();
    co_await Tween::Value(0, std::min(1.f, float(now.count) / float(now.need)), fill).Over(0.4f).With(progress);
    Show(now);

    // A key flies to the lock, and the chain gives way.
    ScrollToTier(before.tier, 0.2f);
    co_await Seconds(0.25f);
    const Ref<Object> key = Clone(keyIcon, &GetObject());
    key->SetPosition(keyIcon->Position());
    QzSoundSystem::Play(SFXType::Key);
    co_await Tween::Jump(key, chainItem->Position(), 120).Over(0.6f).Ease(Ease::InCubic);
    Destroy(key);
    QzSoundSystem::Play(SFXType::Chains);
    co_await Tween::ShakeRotation(chainItem, Vec3(0, 0, 8), 8).Over(0.4f);
    co_await Tween::Scale(chainItem, Vec3(0, 1, 1)).Over(0.25f).Ease(Ease::InBack);
    Refresh();
    HangChain(now.tier);
    ScrollToTier(now.tier, 0.4f);
    co_await Seconds(0.45f);
    QzSoundSystem::Play(SFXType::Chains);
    chainItem->SetLocalScale(Vec3(0, 1, 1));
    co_await Tween::Scale(chainItem, 1).Over(0.3f).Ease(Ease::OutBack);
}

void BattlePassPanel::ScrollToTier(int shown, float duration) {
    ScrollRectExtensions::ScrollToItem(scrollRect, shown > BattlePassManager::lastTier ? shown + 1 : shown - 1,
                                       duration);  // with the last open one
}

void BattlePassPanel::HangChain(int closed) {
    chainTier_ = closed;
    chainItem->SetActive(closed <= BattlePassManager::lastTier);
    chainItem->SetLocalScale(1);
}

/// The chain goes along with the list.
void BattlePassPanel::OnUpdate() {
    if (chainTier_ > BattlePassManager::lastTier) return;
    const Object& closed = m_TierViews[size_t(chainTier_)]->GetObject();
    const Rect rect = closed.LocalRect();
    chainItem->SetPosition(closed.ToWorld(Vec3(rect.Min().x, rect.Center().y, 0)));
}

void BattlePassPanel::ShowHelp() { help->SetActive(!help->IsActiveSelf()); }

void BattlePassPanel::BuyPass() {
    ClosePanel();
    GameModule::UI->OpenPanel(UIType::BattlePassPurchasePopUp);
}

void BattlePassPanel::OpenBank() {
    const RewardList box = Manager().GetReward(BattlePassManager::bank, false);
    if (!Manager().ClaimBankReward()) return tipBubble->Show(box.rewards, *tailItem);
    GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{box.rewards, "box06"});
    Refresh();
}

PanelData BattlePassPanel::SampleData() {
    Manager().CurrentSeason()->playerKeyCount = 12;
    return {};
}
