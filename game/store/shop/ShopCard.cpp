#include "game/store/shop/ShopCard.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

void ShopCard::OnEnable() {
    GameModule::Event->Subscribe(this, &ShopCard::OnShopChanged);
    Refresh();
}

void ShopCard::OnDisable() { GameModule::Event->Unsubscribe(this, &ShopCard::OnShopChanged); }

void ShopCard::OnShopChanged(ShopPanelRreshEventArgs&) {
    if (NeedShowItemView())
        Refresh();
    else
        SetActive(false);
}

void ShopCard::LayOut(const Ref<Object>& shelf) {
    constexpr float delayPerItem = 0.025f;
    int shown = 0;
    for (const auto& card : shelf->GetAllInChildren<ShopCard>(true)) {
        card->SetActive(card->NeedShowItemView());
        if (!card->GetObject().IsActiveSelf()) continue;
        Tween::KillAll(card, true);
        card->GetObject().SetLocalScale(0.6f);
        Tween::Scale(card, 1).Over(0.3f).Ease(Ease::OutBack).Delay(++shown * delayPerItem);
    }
}
