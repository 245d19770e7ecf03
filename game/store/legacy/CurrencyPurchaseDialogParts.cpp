/*
 * Writes amounts into the small views of the cards, shows the look that matches a currency or
 * booster type, hangs views under their parents, and plays the pop animations.
 */
#include "game/store/legacy/CurrencyPurchaseDialogParts.h"

#include "game/shared/format/QzFormat.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(CurrencyPurchaseDialogEconomyVisualConfig)
REGISTER(CurrencyPurchaseDialogEconomyPrefab)
REGISTER(CurrencyPurchaseDialogPowerupVisualConfig)
REGISTER(CurrencyPurchaseDialogPowerupPrefab)
REGISTER(CurrencyPurchaseDialogMultyPrefab)
REGISTER(CurrencyPurchaseDialogColumn)
REGISTER(CurrencyPurchaseCurrencyVisualConfig)
REGISTER(CurrencyPurchaseCurrencyPrefab)
REGISTER(CurrencyPurchaseDialogNextButton)

void CurrencyPurchaseDialogEconomyPrefab::NamedVisualConfig::Show(const SingleCurrencyPrice& price) const {
    // Labels of hidden looks are written too; just the matching look is visible.
    QzUtil::SetActive(visualConfig, currency == price.currency);
    for (const auto& label : visualConfig->labels)
        QzUtil::ChangeText(label, "x" + QzFormat::FormatPrice(price.cost, false));
}

void CurrencyPurchaseDialogEconomyPrefab::Init(const OffersDB::OfferConfig& entry) {
    for (const NamedVisualConfig& look : visualConfigs) look.Show(entry.price);
}

void CurrencyPurchaseDialogPowerupPrefab::Init(const OffersDB::OfferConfig& entry) {
    for (const NamedVisualConfigs& look : visualConfigs) {
        QzUtil::SetActive(look.visualConfig, look.type == entry.boosterType);
        QzUtil::ChangeText(look.visualConfig->label, fmt::format("x {0}", entry.count));
    }
}

void CurrencyPurchaseDialogMultyPrefab::Init(const std::vector<Ref<Object>>& views) {
    for (size_t i = 0; i < views.size(); ++i) {
        // Parents are taken in turn: with two, the third view goes under the first again. There
        // must be a parent as soon as there is a view, as a remainder by 0 is undefined.
        views[i]->SetParent(parents[i % parents.size()].Get());
        // After `SetParent`, since the position counts from the new parent.
        views[i]->SetAnchoredPosition({0, 0});
    }
}

void CurrencyPurchaseDialogColumn::Init(const std::vector<Ref<Object>>& views) {
    for (const Ref<Object>& view : views) view->SetParent(parent.Get());
}

void CurrencyPurchaseCurrencyPrefab::Init(const OffersDB::OfferConfig& entry) {
    QzUtil::ChangeText(visualConfig->label, QzFormat::FormatPrice(entry.price.cost, false));
}

void PoppingElement::AnimateIn(float delay) {
    animationIn->Init();
    animationIn->Play(delay);
}

Routine PoppingElement::DoAnimateOut(float delay) {
    // Not a coroutine itself, so the entry stops at the call, while the exit is returned for the
    // caller to run.
    animationIn->Stop();
    return animationOut->DoPlay(delay);
}
