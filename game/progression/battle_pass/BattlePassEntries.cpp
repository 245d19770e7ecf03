#include "game/progression/battle_pass/BattlePassEntries.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/persistence/tables/Tables.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/battle_pass/BattlePassPanel.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(BattlePassEntryButton)
REGISTER(BattlePassWinBtn)
REGISTER(BattlePassActiveOpenPopup)
REGISTER(BattlePassPurchasePopUp)

namespace {

constexpr int shopRow = 99;

BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }

void ShowCountOf(const Ref<Object>& badge, const Ref<Label>& number) {
    const int count = Manager().GetUnlockedRewardCount();
    badge->SetActive(count > 0);
    number->text = std::to_string(count);
}

}  // namespace

// --- on the home screen ---

void BattlePassEntryButton::Awake() {
    MainEntryBtnBase::Awake();
    Manager().changed.Add(this, &BattlePassEntryButton::Refresh);
}

void BattlePassEntryButton::Refresh() {
    SetActive(!Manager().IsTimeOver());
    ShowCountOf(numberPanel, numText);
    timeText->Run(Manager().EndTime());
}

void BattlePassEntryButton::OnClick() {
    QzSoundSystem::Play(SFXType::ButtonDown);
    GameModule::UI->OpenPanel(UIType::BattlePassPanel);
}

// --- beside the win dialog ---

bool BattlePassWinBtn::IsActive() { return !Manager().IsTimeOver(); }

void BattlePassWinBtn::Init() {
    timeText->Run(Manager().EndTime());
    ShowCount();
    if (const int keys = Manager().TakeNewKeys()) After(0.8f, [this, keys] { Start(FlyKeys(keys)); });
}

void BattlePassWinBtn::ShowCount() { ShowCountOf(numberPanel, numText); }

void BattlePassWinBtn::ClickCallback() {
    EventButton::ClickCallback();
    GameModule::UI->OpenPanel(UIType::BattlePassPanel);
}

Routine BattlePassWinBtn::FlyKeys(int count) {
    for (int i = 0; i < count; ++i) {
        const Ref<Object> flying = Clone(key, &GetObject());
        flying->SetActive(true);
        flying->SetLocalScale(0);
        QzSoundSystem::Play(SFXType::Key);
        co_await Tween::Scale(flying, 1).Over(0.4f).Ease(Ease::OutBounce);
        co_await Seconds(0.3f);
        QzSoundSystem::Play(SFXType::GoalFly);
        co_await Tween::Move(flying, icon->Position()).Over(0.3f).Ease(Ease::InQuad);
        Destroy(flying);
        co_await Tween::Scale(icon, 1.2f).Over(0.1f);
        co_await Tween::Scale(icon, 1).Over(0.1f);
    }
}

// --- popups ---

void BattlePassActiveOpenPopup::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    timeText->Run(Manager().EndTime());
}

void BattlePassPurchasePopUp::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    timeText->Run(Manager().EndTime());
    const cfg::IAPShopItem& product = GameModule::DataTable->Table().TbIAPShop[shopRow];
    price->text = IAPManager::instance()->PriceText(product.GoogleId, product.ButtonText);
}

void BattlePassPurchasePopUp::Buy() {
    const std::string& product = GameModule::DataTable->Table().TbIAPShop[shopRow].GoogleId;
    IAPManager::instance()->BuyProduct(product, [self = Ref<BattlePassPurchasePopUp>(this)](const auto&) {
        if (self) self->ClosePanel();
    });
}

/// The first time, it leads to what it is about.
void BattlePassPurchasePopUp::OnClose() {
    CommonPopupPanelBase::OnClose();
    if (GuideManager::Once(&GuideModel::IsShowBattlePassPlayGuide)) GameModule::UI->OpenPanel(UIType::BattlePassPanel);
}

// --- the guide ---

void StartBattlePassGuide() {
    GuideSystem::Instance()->StartGuide(GuideState::BattlePassGuide, []() -> Routine {
        UIManager& panels = *GameModule::UI.Get();
        const auto pass = [&] { return panels.GetPanel<BattlePassPanel>(UIType::BattlePassPanel); };
        panels.OpenPanel(UIType::BattlePassActiveOpenPopup);
        co_await ShowUntilPressed(
            {panels.GetPanel<BattlePassActiveOpenPopup>(UIType::BattlePassActiveOpenPopup)->openButton});
        panels.OpenPanel(UIType::BattlePassPanel);
        co_await ShowUntilPressed({pass()->purchaseActiveButton});
        co_await Until([&] { return panels.IsClose(UIType::BattlePassPurchasePopUp); });
        panels.OpenPanel(UIType::BattlePassPanel);
        co_await ShowUntilPressed({pass()->tipButton});
    });
}
