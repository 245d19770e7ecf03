#pragma once
#include "engine/core/Routine.h"
#include "game/garage/camera/ExplodeAnimation.h"
#include "game/garage/model/CarColliders.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/tools/CarNut.h"

class CarModelPart;
class CarModelSubpart;
class PartHinge;

/// A car that is restored part by part. Its object bears the car's name in the catalogue; the children are its parts,
/// theirs the sub-parts. What the player has done is kept in the progress store.
class CarModel : public engine::Component {
public:
    struct ProgressState {
        int completed = 0, total = 0;  // parts owned, and parts for sale
        bool isPassed() const { return completed >= total; }
    };
    using Parts = std::vector<engine::Ref<CarModelPart>>;
    using Subparts = std::vector<engine::Ref<CarModelSubpart>>;
    FIELDS(CarModel, engine::Component, modelInfo)

    CarModelInfo modelInfo;
    Parts parts;  // in their order for sale
    std::vector<engine::Ref<PartHinge>> hinges;
    CarNutsPool nuts;
    ExplodeAnimation explodeAnimation;
    CarColliders colliders;

    /// Brings the car to its saved state; once after its scene was loaded.
    void InitForRuntime();
    void InitExplodeAnimation() { explodeAnimation.Init(*this); }
    void SetCollidersActive(bool active) { colliders.active = active; }

    bool isPassed() const;
    void SetPassed(bool passed) const;
    /// The parts that can be bought now.
    Parts AvailablePartsAsTasks() const;
    /// In percent.
    int GetProgress() const;
    ProgressState GetProgressState() const;
    bool IsAllElementsPickedUpInGroup(int groupIndex) const;

    /// After a purchase or a choice: shows what is owned as it was chosen.
    void RefreshVisibilityOnParts();
    /// What moves when that group's choice changes.
    Subparts AllOwnedSubpartsInVariantGroup(std::string_view group) const;

    /// The whole car pulses.
    void ShowChange();
    engine::Routine DoShowChange();

    void Awake() override;

private:
    engine::Ref<engine::RunningRoutine> change_;
};
