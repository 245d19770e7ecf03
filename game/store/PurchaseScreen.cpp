#include "game/store/PurchaseScreen.h"

#include "engine/core/Application.h"
#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"

using namespace engine;

REGISTER(PurchaseScreen)

namespace {

LocalStore* Shop() { return dynamic_cast<LocalStore*>(Application::Current().services->store.get()); }

}  // namespace

void PurchaseScreen::Awake() {
    if (LocalStore* shop = Shop()) shop->asksPlayer = !Application::Current().settings.headless;
}

void PurchaseScreen::Update() {
    const LocalStore* shop = Shop();
    const bool asks = shop && shop->Asking();
    if (parent->IsActiveSelf() == asks) return;
    parent->SetActive(asks);
    if (asks) product->text = fmt::format("{}   {}", shop->Asking()->id, shop->PriceText(shop->Asking()->id));
}

void PurchaseScreen::Pay() { Shop()->Decide(LocalStore::Buyer::Confirms); }
void PurchaseScreen::Refuse() { Shop()->Decide(LocalStore::Buyer::Cancels); }
