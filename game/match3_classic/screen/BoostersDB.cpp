#include "game/match3_classic/screen/BoostersDB.h"

namespace QzMatch3 {

const BoostersDB::BoosterDefinition* BoostersDB::GetBoosterDefinition(BoosterType type) const {
    const auto found = std::ranges::find(boosters, type, &BoosterDefinition::type);
    return found == boosters.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
