#pragma once
#include <vector>

#include "engine/core/Ref.h"

class CarModel;
class CarModelPart;

/// Takes the car apart group by group, as a slider goes from 0 to 1. It knows the parts owned when it was initialised.
class ExplodeAnimation {
public:
    struct PartDefinition {
        float startTime = 0, endTime = 0;
        int sortingGroupIndex = 0;
        std::vector<engine::Ref<CarModelPart>> parts;
    };

    void Init(const CarModel& model);
    bool hasParts() const { return !partDefinitions.empty(); }
    void SetTimeTo(float time) const;
    /// Where the slider comes to rest after it was moved: at the end of a group's way.
    float ClosestFullTime(float time, float changeDirection) const;
    PartDefinition& GetOrCreatePartDefinition(int sortingGroupIndex);

    std::vector<PartDefinition> partDefinitions;  // the explode group with the highest number goes first
};
