#pragma once
#include "game/shared/ComponentPool.h"
#include "game/store/legacy/CurrencyPurchaseDialogParts.h"
#include "game/store/legacy/InAppBackend.h"

/// Base of the cards that show one product of the older store. A card sells through the dialog that it stands in.
class CurrencyPurchaseDialogCard : public PoppingElement, public InAppBackend::Listener {
    FIELDS(CurrencyPurchaseDialogCard, PoppingElement, onlyForShow)
    bool onlyForShow = false;  // it was bought
    OffersDB::ProductDefinition product;

    void UpdatePrice();

    void OnInitialized(const InAppBackend::InitializeArguments& arguments) override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    void Init(const OffersDB::ProductDefinition& shown, const engine::Ref<engine::Label>& price);
    void BuyAfter(const engine::Ref<CurrencyPrefabAnimation>& click);

private:
    engine::Ref<engine::Label> price_;
    std::string designersPrice_;
};

/// An offer with a name: rows of currencies, and below them rows of boosters.
class CurrencyPurchaseDialogBigPrefab : public CurrencyPurchaseDialogCard {
public:
    /// The picture for the offer of a name.
    struct NamedVisualConfig {
        FIELDS(NamedVisualConfig, engine::Record, image, name)
        engine::Ref<engine::Image> image;
        std::string name;
    };
    FIELDS(CurrencyPurchaseDialogBigPrefab, CurrencyPurchaseDialogCard, visualConfigs, defaulVisualConfig, ribbonLabels,
           infoContainer, economyPrefabContainer, powerupGroupPrefabContainer, economyPrefabsPool, powerupPrefabsPool,
           powerupGroupPrefabPool, powerupContainer, economyContainer, offset, powerupsPerRow, priceLabel,
           clickAnimation, ButtonCallback_OnBuyButtonClicked)
    std::vector<NamedVisualConfig> visualConfigs;
    NamedVisualConfig defaulVisualConfig;
    std::vector<engine::Ref<engine::Label>> ribbonLabels;
    engine::Ref<engine::Object> infoContainer;  // the rows hang below its lower left corner
    engine::Ref<engine::Object> economyPrefabContainer, powerupGroupPrefabContainer;  // as large as a row
    ComponentPool economyPrefabsPool, powerupPrefabsPool, powerupGroupPrefabPool;
    engine::Ref<engine::Object> powerupContainer, economyContainer;
    engine::Vec2 offset{0};  // between rows
    int powerupsPerRow = 2;
    engine::Ref<engine::Label> priceLabel;
    engine::Ref<CurrencyPrefabAnimation> clickAnimation;

    void Init(const OffersDB::ProductDefinition& shown);
    void ButtonCallback_OnBuyButtonClicked() { BuyAfter(clickAnimation); }

private:
    void ShowName();
    void LayOutRows();
    void SplitInfoArea(const std::vector<engine::Ref<engine::Object>>& currencyRows);
};

/// An offer without a name: one amount of a currency.
class CurrencyPurchaseDialogSmallPrefab : public CurrencyPurchaseDialogCard {
    FIELDS(CurrencyPurchaseDialogSmallPrefab, CurrencyPurchaseDialogCard, visualConfigs, label, animationClick,
           ButtonCallback_OnBuyButtonPressed)
    std::vector<CurrencyPurchaseDialogEconomyPrefab::NamedVisualConfig> visualConfigs;
    engine::Ref<engine::Label> label;  // of the price
    engine::Ref<CurrencyPrefabAnimation> animationClick;

    void Init(const OffersDB::ProductDefinition& shown);
    void ButtonCallback_OnBuyButtonPressed() { BuyAfter(animationClick); }
};
