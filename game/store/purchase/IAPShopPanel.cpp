#include "game/store/purchase/IAPShopPanel.h"

#include "game/persistence/config/ABTestConfig.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(IAPShopPanel)

void IAPShopPanel::OnOpen(const PanelData&) {
    QzSoundSystem::Play(SFXType::ShopOpen);
    Open(firstPage);
}

void IAPShopPanel::Open(const engine::Ref<engine::Object>& page) {
    for (const auto* other : {&firstPage, &secondPage}) (*other)->SetActive(*other == page);
    ShopCard::LayOut(page);
    if (starter->NeedShowItemView()) insteadOfStarter->SetActive(false);
}

void IAPShopPanel::Leave() {
    if (secondPage->IsActiveSelf())
        OpenFirstPage();
    else
        ClosePanel();
}

void IAPShopPanel::OnClose() {
    QzSoundSystem::Play(SFXType::ShopClose);
    CommonPanelBase::OnClose();
}
