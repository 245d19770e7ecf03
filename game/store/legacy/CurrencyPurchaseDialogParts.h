#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/OffersDB.h"
#include "game/shared/currency/CurrencyPrefabAnimation.h"

// The small things that the cards and columns of the older store are made of.

/// How an amount of one currency looks.
class CurrencyPurchaseDialogEconomyVisualConfig : public engine::Component {
    FIELDS(CurrencyPurchaseDialogEconomyVisualConfig, engine::Component, icon, labels)
    engine::Ref<engine::Image> icon;
    std::vector<engine::Ref<engine::Label>> labels;
};

/// A currency of an offer.
class CurrencyPurchaseDialogEconomyPrefab : public engine::Component {
public:
    struct NamedVisualConfig {
        FIELDS(NamedVisualConfig, engine::Record, visualConfig, currency)
        engine::Ref<CurrencyPurchaseDialogEconomyVisualConfig> visualConfig;
        CurrencyType currency = CurrencyType::coins;

        /// Shows the price if it is in this currency, and hides otherwise.
        void Show(const SingleCurrencyPrice& price) const;
    };
    FIELDS(CurrencyPurchaseDialogEconomyPrefab, engine::Component, visualConfigs)
    std::vector<NamedVisualConfig> visualConfigs;

    void Init(const OffersDB::OfferConfig& entry);
};

/// How one booster looks.
class CurrencyPurchaseDialogPowerupVisualConfig : public engine::Component {
    FIELDS(CurrencyPurchaseDialogPowerupVisualConfig, engine::Component, label, image)
    engine::Ref<engine::Label> label;
    engine::Ref<engine::Image> image;
};

/// A booster of an offer.
class CurrencyPurchaseDialogPowerupPrefab : public engine::Component {
public:
    struct NamedVisualConfigs {
        FIELDS(NamedVisualConfigs, engine::Record, visualConfig, type)
        engine::Ref<CurrencyPurchaseDialogPowerupVisualConfig> visualConfig;
        BoosterType type = BoosterType::BombBooster;
    };
    FIELDS(CurrencyPurchaseDialogPowerupPrefab, engine::Component, visualConfigs)
    std::vector<NamedVisualConfigs> visualConfigs;

    void Init(const OffersDB::OfferConfig& entry);
};

/// A row or column with a slot for each element.
class CurrencyPurchaseDialogMultyPrefab : public engine::Component {
    FIELDS(CurrencyPurchaseDialogMultyPrefab, engine::Component, parents)
    std::vector<engine::Ref<engine::Object>> parents;

    void Init(const std::vector<engine::Ref<engine::Object>>& views);
};

/// A column whose elements share one parent.
class CurrencyPurchaseDialogColumn : public engine::Component {
    FIELDS(CurrencyPurchaseDialogColumn, engine::Component, parent, containingRectangle)
    engine::Ref<engine::Object> parent, containingRectangle;

    // --- the game itself calls none of these ---
    void Init(const std::vector<engine::Ref<engine::Object>>& views);
    engine::Vec2 GetSize() const { return containingRectangle->Size(); }
};

class CurrencyPurchaseCurrencyVisualConfig : public engine::Component {
    FIELDS(CurrencyPurchaseCurrencyVisualConfig, engine::Component, label)
    engine::Ref<engine::Label> label;
};

/// An amount without a picture.
class CurrencyPurchaseCurrencyPrefab : public engine::Component {
    FIELDS(CurrencyPurchaseCurrencyPrefab, engine::Component, visualConfig)
    engine::Ref<CurrencyPurchaseCurrencyVisualConfig> visualConfig;

    // --- the game itself calls none of these ---
    void Init(const OffersDB::OfferConfig& entry);
};

/// Something on a shop's shelf that pops in and out.
class PoppingElement : public engine::Component {
    FIELDS(PoppingElement, engine::Component, animationIn, animationOut)
    engine::Ref<CurrencyPrefabAnimation> animationIn, animationOut;

    void AnimateIn(float delay);
    /// For a caller who steps them.
    engine::Routine DoAnimateIn(float delay) { return animationIn->DoPlay(delay); }
    engine::Routine DoAnimateOut(float delay);

    // --- the game itself calls none of these ---
    void AnimateOut(float delay) { animationOut->Play(delay); }
};

/// What ends a first page.
class CurrencyPurchaseDialogNextButton : public PoppingElement {
    FIELDS(CurrencyPurchaseDialogNextButton, PoppingElement)
    // --- the game itself calls none of these ---
    void Init() { GetObject().SetLocalScale(1); }
};
