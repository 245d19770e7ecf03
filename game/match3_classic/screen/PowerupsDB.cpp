#include "game/match3_classic/screen/PowerupsDB.h"

#include "game/Match3Core/ui/BoosterOffers.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/stages/UnlockLevels.h"

namespace QzMatch3 {

namespace {
int CurrentStage() { return Match3StagesDB::instance()->passedStages() + 1; }
}  // namespace

void PowerupsDB::PowerupDefinition::SetOwnedCount(int64_t count) const {
    PlayerInventory::instance()->SetOwned(type, std::max<int64_t>(count, 0));
}
bool PowerupsDB::PowerupDefinition::isUnlocked() const { return CurrentStage() >= unLockLevel; }
bool PowerupsDB::PowerupDefinition::isUnlockStage() const { return CurrentStage() == unLockLevel; }

void PowerupsDB::UpdateData() {
    const auto& levels = UnlockLevels::Table().powerups;
    for (PowerupDefinition& powerup : powerups) {
        if (const auto level = levels.find(powerup.type); level != levels.end()) powerup.unLockLevel = level->second;
        if (const auto* offer = Match3Core::BoosterOffer::Find(powerup.type)) powerup.buyPrice.cost = offer->Price();
    }
}

const PowerupsDB::PowerupDefinition* PowerupsDB::Powerup(PowerupType type) const {
    const auto found = std::ranges::find(powerups, type, &PowerupDefinition::type);
    return found == powerups.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
