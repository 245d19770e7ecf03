#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// What the player can use on a board beside moves: config/PowerupsDB.json.
struct PowerupsDB : engine::Asset {
    struct PowerupDefinition {
        FIELDS(PowerupDefinition, engine::Record, type, name, description, picture, buyQuanitty, unLockLevel,
               unLockReward, buyPrice)
        PowerupType type = PowerupType::Hammer;
        std::string name, description, picture;
        int buyQuanitty = 3;
        int unLockLevel = 0;   // the first stage with it
        int unLockReward = 3;  // a gift on that stage
        SingleCurrencyPrice buyPrice;

        int64_t ownedCount() const { return PlayerInventory::instance()->OwnedCount(type); }
        bool isUnlocked() const { return Match3StagesDB::instance()->passedStages() + 1 >= unLockLevel; }
    };
    FIELDS(PowerupsDB, engine::Record, powerups)
    std::vector<PowerupDefinition> powerups;

    static const PowerupsDB& instance();
    const PowerupDefinition* Powerup(PowerupType type) const;
};

/// The button of a powerup: how many there are, or that it is for sale, or locked.
class PowerupsPanelPowerup : public engine::Component {
    FIELDS(PowerupsPanelPowerup, engine::Component, picture, countLabel, owned, forSale, locked, free, arrow,
           ButtonCallback_OnPressed)
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> countLabel;
    engine::Ref<engine::Object> owned, forSale, locked, free, arrow;
    const PowerupsDB::PowerupDefinition* powerup = nullptr;

    void Init(const PowerupsDB::PowerupDefinition& definition);
    void ShowArrow(bool isShown);
    void ButtonCallback_OnPressed();

private:
    void GetUnLockReward();
};

/// The powerups beside a board, in the order of their list.
class PowerupsPanel : public engine::Component {
    FIELDS(PowerupsPanel, engine::Component, buttons, backgrounds)
public:
    engine::Ref<engine::Object> buttons;                   // its first child is the template
    std::vector<engine::Ref<engine::Object>> backgrounds;  // one for each difficulty

    void Init(StageDifficulty difficulty);
    void Refresh();
    void ShowArrowsOnAvailablePowerups();
    void ReinitPowerups();
    engine::Vec3 GetPowerUpWordPostion(PowerupType type) const;

    void OnEnable() override { Refresh(); }

private:
    std::vector<engine::Ref<PowerupsPanelPowerup>> powerups_;
    ComponentPool buttonPool_;
};

}  // namespace QzMatch3
