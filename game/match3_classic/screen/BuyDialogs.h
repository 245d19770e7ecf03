#pragma once
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/BoostersDB.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/match3_classic/screen/StageScreens.h"

namespace QzMatch3 {

/// Sells several of something that has run out, for coins.
class BuyDialog : public StageDialog {
    FIELDS(BuyDialog, StageDialog, titleLabel, descriptionLabel, quantityLabel, priceLabel, widgetsToHide)
public:
    engine::Ref<engine::Label> titleLabel, descriptionLabel, quantityLabel, priceLabel;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;

protected:
    void Fill(const std::string& name, const std::string& description, int quantity, const SingleCurrencyPrice& price,
              const engine::Ref<engine::Object>& picture) const;
};

class BuyPowerupDialog : public BuyDialog {
public:
    struct PowerupDefinition {
        FIELDS(PowerupDefinition, engine::Record, powerupType, container)
        PowerupType powerupType{};
        engine::Ref<engine::Object> container;  // its picture
    };
    struct InitArguments {
        const PowerupsDB::PowerupDefinition* powerup = nullptr;
        engine::Delegate<bool> onSuccess;
    };
    FIELDS(BuyPowerupDialog, BuyDialog, powerups, ButtonCallback_OnPressed, ButtonCallback_OnHide)
    std::vector<PowerupDefinition> powerups;

    static engine::Ref<BuyPowerupDialog> instance();  // none in a stage that sells nothing
    static void Show(InitArguments arguments);
    void Init(InitArguments arguments);
    void Hide();
    const PowerupDefinition* GetDefinition(PowerupType powerupType) const;
    void OnComplete(bool success) const { initArguments.onSuccess(success); }
    void ButtonCallback_OnPressed();
    void ButtonCallback_OnHide();

private:
    InitArguments initArguments;
};

/// What the designers are told of a booster, once the player is past the first stages.
struct BoosterEvents {
    const char *rocket, *disco, *bomb;
    static bool AreRecorded();
    void Record(BoosterType type) const;
};

class BuyBoosterDialog : public BuyDialog {
public:
    struct BoosterDefinition {
        FIELDS(BoosterDefinition, engine::Record, powerupType, container)
        BoosterType powerupType{};
        engine::Ref<engine::Object> container;
    };
    struct InitArguments {
        const BoostersDB::BoosterDefinition* booster = nullptr;
        engine::Delegate<bool> onSuccess;
    };
    FIELDS(BuyBoosterDialog, BuyDialog, boosters, ButtonCallback_OnPressed, ButtonCallback_OnHide)
    std::vector<BoosterDefinition> boosters;

    void Show(InitArguments arguments);
    void Init(InitArguments arguments);
    void Hide();
    const BoosterDefinition* GetDefinition(BoosterType boosterType) const;
    void OnComplete(bool success) const { initArguments.onSuccess(success); }
    void ButtonCallback_OnPressed();
    void ButtonCallback_OnHide();

    void OnEnable() override;
    void OnDisable() override;
    void OnGoBack(NavigationManager&) override { ButtonCallback_OnHide(); }

private:
    InitArguments initArguments;
};

}  // namespace QzMatch3
