#include "game/garage/camera/ExplodeAnimation.h"

#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"

void ExplodeAnimation::Init(const CarModel& model) {
    std::map<int, PartDefinition, std::greater<>> groups;
    for (const auto& part : model.parts)
        if (part->partInfo.isOwned() && !part->partInfo.suspendExploding)
            groups[part->partInfo.explodeGroupIndex].parts.push_back(part);
    partDefinitions.clear();
    const float slice = 1 / float(std::max<size_t>(groups.size(), 1));
    for (auto& [index, group] : groups) {
        group.startTime = slice * float(partDefinitions.size());
        group.endTime = group.startTime + slice;
        partDefinitions.push_back(std::move(group));
    }
}

void ExplodeAnimation::SetTimeTo(float time) const {
    for (const PartDefinition& group : partDefinitions) {
        const float part = std::clamp((time - group.startTime) / (group.endTime - group.startTime), 0.0f, 1.0f);
        for (const auto& each : group.parts) each->SetExplodeOffset(part);
    }
}

float ExplodeAnimation::ClosestFullTime(float time, float change, float switchAt) const {
    if (!hasParts()) return 0;
    const float slice = 1 / float(partDefinitions.size()), before = std::floor(time / slice),
                inside = time / slice - before;
    return std::clamp(slice * (inside > (change < 0 ? 1 - switchAt : switchAt) ? before + 1 : before), 0.0f, 1.0f);
}
