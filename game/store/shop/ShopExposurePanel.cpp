#include "game/store/shop/ShopExposurePanel.h"

#include "engine/Engine.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

REGISTER(ShopExposurePanel)

namespace {

bool IsFarEnough() {
    return Match3StagesDB::instance()->passedStages() >= (ABTestConfig::AdsConfigV26 == 3 ? 9999 : 16);
}

std::vector<int> OffersFor(ShopExposurePanelType type) {
    if (type == ShopExposurePanelType::PreGameDialog) return {IAPShopManager::starterId, IAPShopManager::battlePassId};
    return {Random::Effects().Range(1, 4), 4, 5};  // the starter pack, the weekly card or the monthly one
}

}  // namespace

void ShopExposurePanel::Awake() {
    for (const int id : OffersFor(type)) {
        cards_.push_back(Clone(card, card->GetObject().Parent()));
        cards_.back()->Show(id);
        cards_.back()->bought.Add(this, &ShopExposurePanel::Refresh);
    }
}

void ShopExposurePanel::OnEnable() {
    Refresh();
    if (!view->IsActiveSelf()) return;
    // It comes after its dialog, from the window's edge.
    const Vec2 place{0, 0};
    view->SetAnchoredPosition(place + Vec2(700, 0));
    Tween::KillAll(view);
    Tween::MoveAnchored(view, place).Over(0.4f).Ease(Ease::OutBack).Delay(0.5f);
}

void ShopExposurePanel::Refresh() {
    bool isAny = false;
    for (const auto& offer : cards_) {
        offer->SetActive(IsFarEnough() && offer->NeedShowItemView());
        isAny |= offer->GetObject().IsActiveSelf();
    }
    view->SetActive(isAny);
    if (isAny) carousel->Show();
}
