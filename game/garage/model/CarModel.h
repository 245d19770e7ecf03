#pragma once
#include "engine/core/Routine.h"
#include "game/garage/camera/ExplodeAnimation.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/tools/CarNut.h"

class CarModelColliders;
class CarModelCustomization;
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

        // --- the game itself calls none of these ---
        /// From 0 to 1. What players see is GetProgress.
        float progress() const { return Progress(0); }
        /// As it was so many parts ago.
        float Progress(int removeCompleted) const {
            return total ? std::clamp(float(completed - removeCompleted) / float(total), 0.f, 1.f) : 0;
        }
    };
    using Parts = std::vector<engine::Ref<CarModelPart>>;
    using Subparts = std::vector<engine::Ref<CarModelSubpart>>;
    FIELDS(CarModel, engine::Component, modelInfo, indexAsGroup)

    CarModelInfo modelInfo;
    bool indexAsGroup = false;  // its parts are for sale one after the other
    Parts parts;
    std::vector<engine::Ref<PartHinge>> hinges;
    std::vector<engine::Ref<CarModelCustomization>> customizations;
    engine::Ref<CarModelColliders> colliders;
    CarNutsPool nuts;
    ExplodeAnimation explodeAnimation;

    /// Finds what the car is made of, and carries out what its authoring components say.
    void InitializeParts();
    void InitPhysics();
    engine::Ref<CarModelColliders> GetOrCreateCarModelColliders();
    /// Brings the car to its saved state; once after its scene was loaded.
    void InitForRuntime();
    void InitExplodeAnimation() { explodeAnimation.Init(*this); }
    void SetCollidersActive(bool active);

    RoomsBackend::RoomAccessor roomBackend() const { return RoomsBackend::instance()->GetRoom(Name()); }
    bool isPassed() const { return roomBackend().isPassed(); }
    void SetPassed(bool passed) const { roomBackend().SetPassed(passed); }
    /// The parts that can be bought now.
    Parts AvailablePartsAsTasks() const;
    /// In percent.
    int GetProgress() const;
    ProgressState GetProgressState() const;
    bool IsAllElementsPickedUpInGroup(int groupIndex) const;

    int SelectedIndexForVariantGroup(std::string_view group) const;
    /// After a purchase, and after a choice: what is owned is shown as it was chosen.
    void RefreshVisibilityOnParts();
    void RefreshVariations() { RefreshVisibilityOnParts(); }
    /// What moves when that group's choice changes.
    Subparts AllOwnedSubpartsInVariantGroup(const CarModelInfo::VariantGroup& group) const;

    /// The whole car pulses.
    void ShowChange();
    engine::Routine DoShowChange();

    void Awake() override { InitializeParts(); }
    void Update() override { animation.Step(); }

private:
    engine::Routine animation;
};
