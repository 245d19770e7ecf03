#include "game/garage/model/CarPartInfo.h"

#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

namespace {
RoomsBackend::VisualObjectAccessor Saved(const CarPartInfo& part) {
    return RoomsBackend::instance()->GetRoom(part.carModel->Name()).GetVisualObject(part.name);
}
}  // namespace

void CarPartInfo::InitForRuntime(CarModel& car) { carModel = &car; }
bool CarPartInfo::isOwned() const { return isDefault || Saved(*this).isOwned(); }
void CarPartInfo::SetOwned(bool owned) const { Saved(*this).SetOwned(owned); }
void CarPartInfo::SetSelectedVariation(int index) const { Saved(*this).SetSelectedVariationIndex(index); }
bool CarPartInfo::isUnlocked() const {
    return groupIndex < 1 || carModel->IsAllElementsPickedUpInGroup(groupIndex - 1);
}
const std::string& CarPartInfo::displayName() const { return QzUtil::HasText(displayName_) ? displayName_ : name; }
bool CarPartInfo::hasSomethingToSay() const { return QzUtil::HasText(thingToSay); }
