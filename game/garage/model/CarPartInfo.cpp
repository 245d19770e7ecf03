/*
 * Answers whether a part is owned and unlocked, reading ownership through the accessor for its
 * name. The name and InitForRuntime have to be set before any such question, as CarModelPart::Init
 * does.
 */
#include "game/garage/model/CarPartInfo.h"

#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

const RoomsBackend::VisualObjectAccessor& CarPartInfo::visualObjectModel() const {
    // The accessor is kept between calls and fetched again once it asks to be renewed.
    if (!visualObjectModel_ || visualObjectModel_->needsToBeRenewed())
        visualObjectModel_ = carModel->roomBackend().GetVisualObject(name);
    return *visualObjectModel_;
}

void CarPartInfo::InitForRuntime(CarModel& car) { carModel = &car; }
// A default part is owned without a look at the store.
bool CarPartInfo::isOwned() const { return isDefault || visualObjectModel().isOwned(); }
void CarPartInfo::SetOwned(bool owned) const { visualObjectModel().SetOwned(owned); }
void CarPartInfo::SetSelectedVariation(int index) const { visualObjectModel().SetSelectedVariationIndex(index); }
bool CarPartInfo::isUnlocked() const {
    // Group 0 is open from the start; group 3 opens when group 2 is complete.
    return groupIndex < 1 || carModel->IsAllElementsPickedUpInGroup(groupIndex - 1);
}
const std::string& CarPartInfo::displayName() const { return QzUtil::HasText(displayName_) ? displayName_ : name; }
bool CarPartInfo::hasSomethingToSay() const { return QzUtil::HasText(thingToSay); }
