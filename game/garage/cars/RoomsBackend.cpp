#include "game/garage/cars/RoomsBackend.h"

#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/ProtoIO.h"

using RoomAccessor = RoomsBackend::RoomAccessor;

namespace {

constexpr const char* filename = "r.bytes";

const CloudRecord inTheCloud(CloudSave::roomPath, []() -> ICloudSave* { return RoomsBackend::instance(); });

/// The first record of that name.
template <class T> T* Find(std::vector<T>& records, std::string_view name) {
    const auto found = std::ranges::find(records, name, &T::name);
    return found == records.end() ? nullptr : &*found;
}

template <class T> T& Add(std::vector<T>& records, std::string_view name) {
    records.emplace_back().name = name;
    RoomsBackend::instance()->Save();
    return records.back();
}

template <class T> void Store(const auto& holder, T& member, T value) {
    if (std::exchange(member, value) != value) holder.Save();
}

}  // namespace

// --- the store ---

void RoomsBackend::Init() {
    ReloadModel();
    FileIOChanges::instance()->OnChange({this, &RoomsBackend::ReloadModel});
}

void RoomsBackend::ReloadModel() {
    model_ = ProtoIO::LoadFromFileLocal<RoomDecoration>(filename).value_or(RoomDecoration());
    RenewRoomAccessors();
}

void RoomsBackend::Save() const { ProtoIO::SaveToFileCS(filename, model_); }
void RoomsBackend::SetSelectedRoomIndex(int index) { Store(*this, model_.selectedRoomIndex, index); }

void RoomsBackend::Reset() {
    rooms().clear();
    Save();
    RenewRoomAccessors();
}

std::optional<std::string> RoomsBackend::GetModelToSave() { return ProtoIO::SerializeModel(model_); }

bool RoomsBackend::LoadModelFromCloud(std::string_view bytes) {
    auto loaded = ProtoIO::LoadFromByteStream<RoomDecoration>(bytes);
    if (!loaded) return false;
    model_ = std::move(*loaded);
    Save();
    RenewRoomAccessors();
    return true;
}

void RoomsBackend::RenewRoomAccessors() {
    for (const RoomAccessor& accessor : std::exchange(roomAccessors, {})) accessor.SetNeedsToBeRenewed();
}

RoomsBackend::Room* RoomsBackend::GetRoomModel(std::string_view roomName) { return Find(rooms(), roomName); }

RoomsBackend::Room& RoomsBackend::GetOrCreateRoomModel(std::string_view roomName) {
    Room* known = GetRoomModel(roomName);
    return known ? *known : Add(rooms(), roomName);
}

RoomAccessor RoomsBackend::GetRoom(std::string_view roomName) {
    std::erase_if(roomAccessors, std::mem_fn(&RoomAccessor::needsToBeRenewed));
    const auto given = std::ranges::find(roomAccessors, roomName, &RoomAccessor::name_);
    if (given != roomAccessors.end()) return *given;
    const Room& room = GetOrCreateRoomModel(roomName);
    return roomAccessors.emplace_back(RoomAccessor(roomName, size_t(&room - rooms().data())));
}

// --- a room ---

RoomsBackend::Room& RoomAccessor::room() const {
    return needsToBeRenewed() ? CreateRenewedAccessor().room() : instance()->rooms()[index_];
}

void RoomAccessor::SetPassed(bool passed) const { Store(*this, room().isPassed, passed); }

void RoomAccessor::ClearProgress() const {
    room().isPassed = false;
    visualObjects().clear();
    Save();
    instance()->RenewRoomAccessors();  // those of its parts have lost their records
}

bool RoomAccessor::IsOwned(std::string_view part) const {
    const VisualObject* record = GetVisualObjectModel(part);
    return record && record->isOwned;
}

// --- its parts ---

RoomsBackend::VisualObject* RoomAccessor::GetVisualObjectModel(std::string_view part) const {
    return Find(visualObjects(), part);
}

RoomsBackend::VisualObject& RoomAccessor::GetOrCreateVisualObjectModel(std::string_view part) const {
    VisualObject* known = GetVisualObjectModel(part);
    return known ? *known : Add(visualObjects(), part);
}

RoomsBackend::VisualObjectAccessor RoomAccessor::GetVisualObject(std::string_view part) const {
    const VisualObject& record = GetOrCreateVisualObjectModel(part);
    return {*this, record.name, size_t(&record - visualObjects().data())};
}

RoomsBackend::VisualObject& RoomsBackend::VisualObjectAccessor::visualObject() const {
    return needsToBeRenewed() ? roomAccessor.GetOrCreateVisualObjectModel(name) : roomAccessor.visualObjects()[place];
}

void RoomsBackend::VisualObjectAccessor::SetOwned(bool owned) const { Store(*this, visualObject().isOwned, owned); }

void RoomsBackend::VisualObjectAccessor::SetSelectedVariationIndex(int index) const {
    Store(*this, visualObject().selectedVariationIndex, index);
}

// --- its looks ---

RoomsBackend::VariantGroup* RoomAccessor::GetVariantGroupModel(std::string_view group) const {
    return Find(variantGroups(), group);
}

RoomsBackend::VariantGroup& RoomAccessor::GetOrCreateVariantGroupModel(std::string_view group) const {
    VariantGroup* known = GetVariantGroupModel(group);
    return known ? *known : Add(variantGroups(), group);
}

RoomsBackend::VariantGroupAccessor RoomAccessor::GetVariantGroup(std::string_view group) const {
    const VariantGroup& record = GetOrCreateVariantGroupModel(group);
    return {*this, record.name, size_t(&record - variantGroups().data())};
}

RoomsBackend::VariantGroup& RoomsBackend::VariantGroupAccessor::variantGroup() const {
    return needsToBeRenewed() ? roomAccessor.GetOrCreateVariantGroupModel(name) : roomAccessor.variantGroups()[place];
}

void RoomsBackend::VariantGroupAccessor::SetSelectedVariationIndex(int index) const {
    Store(*this, variantGroup().selectedVariationIndex, index);
}
