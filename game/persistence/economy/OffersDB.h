#pragma once
#include "game/persistence/economy/BoosterConfig.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"

ENUM(OfferProductType, int, Consumable, Permanent)

/// The products of the older store, and what each of them holds.
class OffersDB : public engine::Asset {
public:
    /// So many boosters, or an amount of a currency.
    struct OfferConfig {
        FIELDS(OfferConfig, engine::Record, useBoosterType, boosterType, count, usePrice, price)
        bool useBoosterType = false;
        BoosterType boosterType = BoosterType::BombBooster;
        int count = 0;
        bool usePrice = false;
        SingleCurrencyPrice price;
    };
    struct OfferDefinition {
        FIELDS(OfferDefinition, engine::Record, name, config)
        std::string name;  // large offers have one
        std::vector<OfferConfig> config;

        bool isNamedOffer() const { return !name.empty(); }
    };
    struct ProductDefinition {
        FIELDS(ProductDefinition, engine::Record, editorName, productID, productType, offer, mocupPrice, active)
        using ProductType = OfferProductType;
        std::string editorName;  // for designers
        std::string productID;
        ProductType productType = ProductType::Consumable;
        OfferDefinition offer;
        std::string mocupPrice;  // "Free" keeps the words that its card was given
        bool active = true;

        bool isConsumable() const { return productType == ProductType::Consumable; }
        /// Gives the player what the product holds.
        void ConsumeProduct() const;
    };

    FIELDS(OffersDB, engine::Record, products, platformSetup)
    std::vector<ProductDefinition> products;
    std::string platformSetup;  // handed to the plug-in of the platform

    static OffersDB* instance();
    const ProductDefinition* GetProduct(std::string_view productId) const;
};
