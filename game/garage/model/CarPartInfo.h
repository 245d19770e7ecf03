#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/model/TalkLine.h"

class CarModel;
class CarModelCustomization;
class CarModelPart;
class PartHinge;
class StoryTimelineBehaviour;

/// How sub-parts come in that are not dragged: growing, or from the place where they float.
ENUM(CarPartAnimType, int, ScaleBounce, MoveOffset)

/// What designers say of a part, and whether the player has it.
struct CarPartInfo {
    using AnimType = CarPartAnimType;
    using TalkCharacter = ::TalkCharacter;
    using Parts = std::vector<engine::Ref<CarModelPart>>;
    using Hinges = std::vector<engine::Ref<PartHinge>>;
    FIELDS(CarPartInfo, engine::Record, partId, displayName_, isDefault, groupIndex, mustBuildFirst, hideWhenAnyActive,
           hideWhenAnyShowing, hideWhenNotActive, showOnlyWhenUnlocked, cameraName, animType, moveOffset,
           confirmEachSubpart, delaySubpartAnimation, thingToSay, toSayBefore, animationWhenPurchased,
           variantGroupsToShowAfterPurchase_, customizationToShowAfterPurchase, animateChangeWithVariations,
           hingesToTurnOffBeforePurchase, hingesToTurnOnAfterPurchase, explodeGroupIndex, suspendExploding)

    int partId = 0;            // in the catalogue, which knows its price
    std::string displayName_;  // none: its name
    bool isDefault = false;    // was on the car from the start: never for sale, and does not count
    int groupIndex = 0;        // opens when all of the group before are owned
    Parts mustBuildFirst;      // offered once these show

    Parts hideWhenAnyActive;   // is not seen while one of these is owned,
    Parts hideWhenAnyShowing;  // or is seen itself,
    Parts hideWhenNotActive;   // or while one of these is not seen
    Parts showOnlyWhenUnlocked;

    std::string cameraName;  // the pose from which it is fitted
    AnimType animType = AnimType::ScaleBounce;
    engine::Vec3 moveOffset{0};       // where its sub-parts jump when their look changes
    bool confirmEachSubpart = false;  // the player drags each sub-part to its place
    float delaySubpartAnimation = 0;  // otherwise they come in one after another

    std::string thingToSay;             // after it was fitted
    std::vector<TalkLine> toSayBefore;  // before it is sprayed
    engine::Ref<StoryTimelineBehaviour> animationWhenPurchased;

    std::vector<std::string> variantGroupsToShowAfterPurchase_;  // the first is offered right away
    engine::Ref<CarModelCustomization> customizationToShowAfterPurchase;
    std::vector<std::string> animateChangeWithVariations;  // groups whose choices concern all of this part
    Hinges hingesToTurnOffBeforePurchase, hingesToTurnOnAfterPurchase;

    int explodeGroupIndex = 0;
    bool suspendExploding = false;

    // --- set when the car comes ---
    std::string name;  // its object's, and its key in the progress store
    engine::Ref<CarModel> carModel;
    mutable std::optional<RoomsBackend::VisualObjectAccessor> visualObjectModel_;

    void InitForRuntime(CarModel& car);
    const RoomsBackend::VisualObjectAccessor& visualObjectModel() const;
    bool isOwned() const;
    void SetOwned(bool owned) const;
    bool isUnlocked() const;
    void SetSelectedVariation(int index) const;
    const std::string& displayName() const;
    bool hasSomethingToSay() const;
};
