#include "game/store/shop/ShopPanel.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/shop/ShopCard.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(ShopPanel)

void ShopPanel::OnOpen(const PanelData&) {
    QzSoundSystem::Play(SFXType::ShopOpen);
    GameModule::ShopManager->RefreshRedDots();
    const auto cards = passes->GetAllInChildren<ShopCard>(true);
    const bool hasPasses =
        std::any_of(cards.begin(), cards.end(), [](const auto& card) { return card->NeedShowItemView(); });
    passTab->SetActive(hasPasses);
    for (const auto& page : {passes, offers, gifts}) page->SetActive(false);
    (hasPasses ? passTab : offerTab)->Set(true, false);
    ToggleValueChanged();
}

void ShopPanel::ToggleValueChanged() {
    const std::tuple<Ref<Toggle>, Ref<Object>, const char*> tabs[] = {
        {passTab, passes, "package1"}, {offerTab, offers, "honour1"}, {giftTab, gifts, "free1"}};
    for (const auto& [tab, page, report] : tabs) {
        if (page->IsActiveSelf() == tab->isOn) continue;
        page->SetActive(tab->isOn);
        if (!tab->isOn) continue;
        QzSoundSystem::Play(SFXType::PageChange);
        ProductAnalyticsTrack::IndependentEventRecord(report);
        if (page == offers) GameModule::ShopManager->UnSetDiscountRedDot();
        ShopCard::LayOut(page);
    }
}

void ShopPanel::OnClose() {
    QzSoundSystem::Play(SFXType::ShopClose);
    CommonPanelBase::OnClose();
}
