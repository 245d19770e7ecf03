#pragma once
#include "engine/ui/Label.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/shared/effects/UIQzParticleCreator.h"

struct GetRewardEventArgs;

/// One count of a currency. It says what it is told, so that whoever lets coins fly can count them in.
class CurrencyDisplay : public engine::Component {
    FIELDS(CurrencyDisplay, engine::Component, countLabel, currencySymbol, currencyType, particleCreator)
    engine::Ref<engine::Label> countLabel;
    engine::Ref<engine::Object> currencySymbol;
    CurrencyType currencyType = CurrencyType::coins;
    UIQzParticleCreator particleCreator;

    /// Clears its effects away, too.
    void Init(int64_t count);
    void DisplayCount(int64_t count);
    void ShowShineParticle() { particleCreator.CreateAndRunParticles("Shine", currencySymbol); }
};

/// Displays that read the wallet when they are shown and whenever a reward popup closes.
class CurrencyPanel : public engine::Component {
    FIELDS(CurrencyPanel, engine::Component, currencyDisplays)
    std::vector<engine::Ref<CurrencyDisplay>> currencyDisplays;

    void SetLabels();
    /// The first for that currency, or none.
    engine::Ref<CurrencyDisplay> DisplayForCurrency(CurrencyType type) const;
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }

    void OnEnable() override { SetLabels(); }
    void Begin() override;

private:
    void OnGetReward(GetRewardEventArgs&) { SetLabels(); }
};

/// The player's coins in groups of three digits, as they were when it was shown.
class CurrencyCountLabel : public engine::Component {
    FIELDS(CurrencyCountLabel, engine::Component, coinsLabel)
    engine::Ref<engine::Label> coinsLabel;

    void OnEnable() override;
};
