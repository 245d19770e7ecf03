#include "game/persistence/economy/OffersDB.h"

#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"

OffersDB* OffersDB::instance() { return ConfigAsset<OffersDB>("OffersDB"); }

const OffersDB::ProductDefinition* OffersDB::GetProduct(std::string_view productId) const {
    const auto found = std::find_if(products.begin(), products.end(),
                                    [&](const ProductDefinition& product) { return product.productID == productId; });
    return found == products.end() ? nullptr : &*found;
}

void OffersDB::ProductDefinition::ConsumeProduct() const {
    for (const OfferConfig& part : offer.config) {
        if (part.usePrice) {
            QzPlayerSettings::instance()->walletManager.AddCurrency(part.price.currency, part.price.cost);
        } else if (part.useBoosterType) {
            PlayerInventory::instance()->Add(part.boosterType, part.count);
        }
    }
}
