#include "game/match3_classic/screen/BoostersDB.h"

#include "game/Match3Core/ui/BoosterOffers.h"

namespace QzMatch3 {

void BoostersDB::UpdateData() {
    for (BoosterDefinition& booster : boosters)
        if (const auto* offer = Match3Core::BoosterOffer::Find(booster.type)) booster.buyPrice.cost = offer->Price();
}

const BoostersDB::BoosterDefinition* BoostersDB::GetBoosterDefinition(BoosterType type) const {
    const auto found = std::ranges::find(boosters, type, &BoosterDefinition::type);
    return found == boosters.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
