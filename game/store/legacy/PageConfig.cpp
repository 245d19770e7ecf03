/*
 * Lays out kinds of elements along one line by a running total of occupied length. Pack sorts the
 * kinds by rank and calls TryToFit for each element until one fails or the kind's limit is
 * reached.
 */
#include "game/store/legacy/PageConfig.h"

using namespace engine;

/// An endless extent across the direction counts for nothing.
float PageSpace::SpacingInfo::Along(Vec2 extent) const {
    // Zero times infinity would give NaN, hence the test of each direction.
    return std::hypot(direction.x ? extent.x * direction.x : 0, direction.y ? extent.y * direction.y : 0);
}

PageSpace::FittingResult PageSpace::TryToFit(Vec2 space) {
    // With 100 free, elements of 40 and a gap of 10 get positions 25 and 75; the third fails.
    const float step = spaceInfo.Along(space) + spaceInfo.Along(spaceInfo.offset);
    if (step > freeSpace()) return {};
    occupiedSpace += step;
    return {true, spaceInfo.direction * (occupiedSpace - step / 2)};
}

void PageConfig::Pack(std::vector<PageItemInfo*> infos) {
    pageSpace.Clear();
    std::stable_sort(infos.begin(), infos.end(), Sort_Rank);
    for (size_t kind = 0; kind < infos.size(); ++kind) {
        PageItemInfo& info = *infos[kind];
        pageSpace.Init(info.spacingInfo);
        for (int left = std::min(info.count, MostOfKind(kind)); left > 0; --left) {
            const PageSpace::FittingResult result = pageSpace.TryToFit(info.space);
            if (!result.succeeded) break;
            info.results.push_back(result);
        }
        pageSpace.occupiedSpace += info.spacingInfo.Along(info.spacingInfo.groupOffset);
    }
}
