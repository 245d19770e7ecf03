/*
 * Puts the open question of a `LocalStore` on the screen and carries the answer back. `Update`
 * compares `parent` with `Asking` each frame and fills in the texts when the question appears;
 * `Pay` and `Refuse` end it through `Decide`.
 */
#include "game/store/PurchaseScreen.h"

#include "engine/core/Application.h"
#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"

using namespace engine;

REGISTER(PurchaseScreen)

namespace {

// Null when the running store is of another kind; `Update` then keeps the panel hidden and
// `AskPlayer` does nothing.
LocalStore* Shop() { return dynamic_cast<LocalStore*>(Application::Current().services->store.get()); }

}  // namespace

void PurchaseScreen::Awake() {
    if (!Application::Current().settings.headless) AskPlayer();
}

void PurchaseScreen::Update() {
    const LocalStore* shop = Shop();
    const bool asks = shop && shop->Asking();
    if (parent->IsActiveSelf() == asks) return;
    parent->SetActive(asks);
    if (!asks) return;
    product->text = shop->Asking()->id;
    price->text = shop->PriceText(shop->Asking()->id);
}

void PurchaseScreen::AskPlayer() {
    if (LocalStore* shop = Shop()) shop->asksPlayer = true;
}
void PurchaseScreen::Pay() { Shop()->Decide(LocalStore::Buyer::Confirms); }
void PurchaseScreen::Refuse() { Shop()->Decide(LocalStore::Buyer::Cancels); }
