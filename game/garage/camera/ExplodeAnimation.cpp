/*
 * Maps one slider value to the offsets of whole groups of parts. Init gathers the owned parts by
 * group and gives each group an equal slice of the way from 0 to 1; SetTimeTo and ClosestFullTime
 * work on these slices, so Init must run again when the owned parts change.
 */
#include "game/garage/camera/ExplodeAnimation.h"

#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"

// The reference points into the vector, so it holds only until another group is added.
ExplodeAnimation::PartDefinition& ExplodeAnimation::GetOrCreatePartDefinition(int sortingGroupIndex) {
    const auto found = std::ranges::find(partDefinitions, sortingGroupIndex, &PartDefinition::sortingGroupIndex);
    return found != partDefinitions.end() ? *found : partDefinitions.emplace_back(0.f, 0.f, sortingGroupIndex);
}

void ExplodeAnimation::Init(const CarModel& model) {
    partDefinitions.clear();
    for (const auto& part : model.parts)
        if (part->partInfo.isOwned() && !part->partInfo.suspendExploding)
            GetOrCreatePartDefinition(part->partInfo.explodeGroupIndex).parts.push_back(part);
    std::ranges::sort(partDefinitions, std::greater(), &PartDefinition::sortingGroupIndex);
    const auto count = float(partDefinitions.size());
    for (float before = 0; PartDefinition & group : partDefinitions) {
        group.startTime = before / count;
        group.endTime = ++before / count;
    }
}

void ExplodeAnimation::SetTimeTo(float time) const {
    for (const PartDefinition& group : partDefinitions) {
        // Groups whose slice is over stay at 1, later ones at 0. With four groups and time 0.6 the
        // offsets are 1, 1, 0.4 and 0.
        const float part = std::clamp((time - group.startTime) / (group.endTime - group.startTime), 0.0f, 1.0f);
        for (const auto& each : group.parts) each->SetExplodeOffset(part);
    }
}

float ExplodeAnimation::ClosestFullTime(float time, float changeDirection) const {
    if (!hasParts()) return 0;
    // The threshold depends on the direction, so a small move is enough to go on to the next stop.
    // With four groups and a threshold of 0.2, time 0.35 is 0.4 into the second slice: upwards it
    // goes to 0.5, downwards back to 0.25.
    const float slice = 1 / float(partDefinitions.size()), before = std::floor(time / slice),
                inside = time / slice - before, switchAt = ExplodeSlider::settings().minValueWhenSwitch;
    return std::clamp(slice * (inside > (changeDirection < 0 ? 1 - switchAt : switchAt) ? before + 1 : before), 0.f,
                      1.f);
}
