#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// A window over the board. While it is open, what is around the board makes room.
class StageDialog : public engine::Component {
    FIELDS(StageDialog, engine::Component, rect)
public:
    engine::Ref<engine::Object> rect;

protected:
    void Open();
    void Close();
};

/// Sells several of something that has run out.
class BuyDialog : public StageDialog {
    FIELDS(BuyDialog, StageDialog, titleLabel, descriptionLabel, quantityLabel, priceLabel, picture,
           ButtonCallback_OnPressed, ButtonCallback_OnHide)
public:
    engine::Ref<engine::Label> titleLabel, descriptionLabel, quantityLabel, priceLabel;
    engine::Ref<engine::Image> picture;

    void ButtonCallback_OnPressed();
    void ButtonCallback_OnHide();

protected:
    struct Offer {
        std::string name, description, picture;
        int quantity = 3;
        SingleCurrencyPrice price;
        std::string triedEvent, boughtEvent;  // for the designers
        std::function<void()> give;
    };
    void Show(Offer offer);

private:
    Offer offer_;
};

class BuyPowerupDialog : public BuyDialog {
    FIELDS(BuyPowerupDialog, BuyDialog)
public:
    void Show(const PowerupsDB::PowerupDefinition& powerup);
};

/// What a stage can start with: config/BoostersDB.json.
struct BoostersDB : engine::Asset {
    struct BoosterDefinition {
        FIELDS(BoosterDefinition, engine::Record, type, name, description, picture, buyQuantity, buyPrice)
        BoosterType type = BoosterType::BombBooster;
        std::string name, description, picture;
        int buyQuantity = 3;
        SingleCurrencyPrice buyPrice;
    };
    FIELDS(BoostersDB, engine::Record, boosters)
    std::vector<BoosterDefinition> boosters;

    static const BoostersDB& instance();
    const BoosterDefinition* GetBoosterDefinition(BoosterType type) const;
};

class BuyBoosterDialog : public BuyDialog {
    FIELDS(BuyBoosterDialog, BuyDialog)
public:
    void Show(const BoostersDB::BoosterDefinition& booster, std::function<void()> onBought);
};

/// Asks whether to leave a stage that was begun, and shows what is still open.
class ExitGameConfirmDialog : public StageDialog {
    FIELDS(ExitGameConfirmDialog, StageDialog, goals, ButtonCallback_OnExit, ButtonCallback_OnQuit)
public:
    engine::Ref<engine::Object> goals;

    void Show(std::function<void(bool isLeaving)> onCompleteCallback);
    void ButtonCallback_OnExit();  // stay
    void ButtonCallback_OnQuit();  // leave

private:
    std::function<void(bool)> onCompleteCallback_;
    ComponentPool goalRows_;
};

}  // namespace QzMatch3
