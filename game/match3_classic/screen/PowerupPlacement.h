#pragma once
#include "engine/ui/Touches.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/PowerupsPanel.h"

namespace QzMatch3 {

/// Lies over the board while the player chooses where a powerup strikes; a touch beside the board puts it away.
class PowerupPlacementHandler : public engine::Component, public engine::TouchHandler {
    FIELDS(PowerupPlacementHandler, engine::Component, descriptionLabel, picture, btnDice, OnDiceClick)
public:
    engine::Ref<engine::Label> descriptionLabel;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Object> btnDice;  // the dice are for the whole board

    void Show(const PowerupsDB::PowerupDefinition& powerup);
    void Hide();
    void OnDiceClick() { Complete(nullptr); }

    void OnTouchDown(const engine::Touch& touch) override;

private:
    void Complete(Slot* targetSlot);
    const PowerupsDB::PowerupDefinition* powerup_ = nullptr;
};

/// The player has pressed a powerup's button: it can be placed now, or is bought first.
void ShowActivatePowerup(GameScreen& screen, const PowerupsDB::PowerupDefinition& powerup);

}  // namespace QzMatch3
