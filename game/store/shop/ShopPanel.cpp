#include "game/store/shop/ShopPanel.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/currency/RunningCount.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/FollowRedDot.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(ShopPanel)

static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }

namespace {

constexpr Vec2 topAway{0, 300}, bottomAway{0, -1000};
enum Tab { Passes, Offers, Gifts };

void ShowNeeded(const ShopPanel::Views& views) {
    for (const auto& view : views) {
        view->SetActive(view->NeedShowItemView());
        view->Refresh();
    }
}

}  // namespace

void ShopPanel::OnInit(const PanelData&) {
    GameModule::Event->Subscribe(this, &ShopPanel::WithAdOrPurchasedFinishEvent<ShopPanelRreshEventArgs>);
    GameModule::Event->Subscribe(this, &ShopPanel::WithAdOrPurchasedFinishEvent<GetRewardEventArgs>);
    FollowRedDot(ShopDots::passTab, {this, &ShopPanel::OnRedDotShopPassTabChange});
    FollowRedDot(ShopDots::iapTab, {this, &ShopPanel::OnRedDotShopIAPTabChange});
    FollowRedDot(ShopDots::iaaTab, {this, &ShopPanel::OnRedDotShopIAATabChange});
    for (const Ref<Toggle>& toggle : toggles)
        toggle->onChange.Add(this, [this, tab = toggle.Get()](bool) { ToggleValueChanged(*tab); });
    for (const Views* views : {&IAAItemViews, &IAPItemViews, &PassItemViews})
        for (const auto& view : *views) view->Init(*this);
    closeButton->onClick.Add(this, &ShopPanel::ClosePanel);
    topOriPos = top->AnchoredPosition();
    bottomOriPos = bottom->AnchoredPosition();
    GameModule::ShopManager->CheckRedDots();
}

void ShopPanel::OnOpen(const PanelData&) {
    QzSoundSystem::Play(SFXType::ShopOpen);
    QzUtil::ChangeText(coinNum, Coins());
    const bool hasPasses =
        std::ranges::any_of(PassItemViews, [](const auto& view) { return view->NeedShowItemView(); });
    PassTab->SetActive(hasPasses);
    toggles[hasPasses ? Passes : Offers]->Set(true);
    RefreshOpenTab();  // it may have been on already
    ScrollRectExtensions::ScrollToItem(scrollRect, 0, 0.1f);
    AnimationOpen();
}

void ShopPanel::OnClose() {
    QzSoundSystem::Play(SFXType::ShopClose);
    AnimationClose([this] { SetActive(false); });
}

void ShopPanel::OnResume() {
    AnimationOpen([this] { highlight->ContinueGuide(UIType::ShopPanel); });
}

// --- sliding ---

void ShopPanel::Slide(Vec2 topTo, Vec2 bottomTo, std::function<void()> done) {
    Tween::KillAll(top);
    Tween::KillAll(bottom);
    Tween::MoveAnchored(top, topTo).Over(0.5f);
    Tween::MoveAnchored(bottom, bottomTo).Over(0.5f).OnComplete([done = std::move(done)] { QzUtil::Call(done); });
}

void ShopPanel::AnimationOpen(std::function<void()> onfinish) {
    top->SetAnchoredPosition(topOriPos + topAway);
    bottom->SetAnchoredPosition(bottomOriPos + bottomAway);
    Slide(topOriPos, bottomOriPos, std::move(onfinish));
}

void ShopPanel::AnimationClose(std::function<void()> callback) {
    Slide(topOriPos + topAway, bottomOriPos + bottomAway, std::move(callback));
}

// --- tabs ---

void ShopPanel::ToggleValueChanged(const Toggle& toggle) {
    toggle.GetObject().SetLocalScale(toggle.isOn ? 1.2f : 1.f);
    if (!toggle.isOn) return;
    QzSoundSystem::Play(SFXType::PageChange);
    if (toggle.Name() == "Pass") {
        ProductAnalyticsTrack::IndependentEventRecord("package1");
        RefreshPassTab();
    } else if (toggle.Name() == "IAP") {
        ProductAnalyticsTrack::IndependentEventRecord("honour1");
        RefreshIAPTab();
        GameModule::RedDot->Set(ShopDots::iapTab, 0);
    } else {
        ProductAnalyticsTrack::IndependentEventRecord("free1");
        RefreshIAATab();
    }
    ArrangeNow(bottom);
    scrollRect->SetScrolledPart({0, 0});
    highlight->ContinueGuide(UIType::ShopPanel);
}

void ShopPanel::OnRedDotShopPassTabChange(const RedDotNode& node) { redDotShopPassTab->SetDotState(node.rdCount > 0); }
void ShopPanel::OnRedDotShopIAPTabChange(const RedDotNode& node) { redDotShopIAPTab->SetDotState(node.rdCount > 0); }
void ShopPanel::OnRedDotShopIAATabChange(const RedDotNode& node) { redDotShopIAATab->SetDotState(node.rdCount > 0); }

void ShopPanel::HideShopItemView() {
    QzUtil::Hide(smallGo);
    for (const Views* views : {&PassItemViews, &IAPItemViews, &IAAItemViews}) QzUtil::Hide(*views);
}

void ShopPanel::RefreshPassTab() {
    HideShopItemView();
    ShowNeeded(PassItemViews);
}

void ShopPanel::RefreshIAPTab() {
    HideShopItemView();
    QzUtil::Show(smallGo);
    ShowNeeded(IAPItemViews);
}

void ShopPanel::RefreshIAATab() {
    GameModule::ShopManager->RefreshIAA();
    HideShopItemView();
    ShowNeeded(IAAItemViews);
}

void ShopPanel::RefreshOpenTab() {
    if (toggles[Passes]->isOn) RefreshPassTab();
    if (toggles[Offers]->isOn) RefreshIAPTab();
    if (toggles[Gifts]->isOn) RefreshIAATab();
    ShowCoins();
}

void ShopPanel::ShowCoins() { RunTo(coinNum, Coins()); }
