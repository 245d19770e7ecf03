#include "game/match3_classic/screen/BoostersDB.h"

#include "game/persistence/config/ConfigAsset.h"

namespace QzMatch3 {

const BoostersDB& BoostersDB::instance() { return *ConfigAsset<BoostersDB>("BoostersDB"); }

const BoostersDB::BoosterDefinition* BoostersDB::GetBoosterDefinition(BoosterType type) const {
    const auto found = std::ranges::find(boosters, type, &BoosterDefinition::type);
    return found == boosters.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
