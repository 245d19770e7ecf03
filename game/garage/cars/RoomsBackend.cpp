#include "game/garage/cars/RoomsBackend.h"

#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/ProtoIO.h"

namespace {

using ProtoModels::RoomDecoration;

constexpr const char* filename = "r.bytes";

const CloudRecord inTheCloud(CloudSave::roomPath, []() -> ICloudSave* { return RoomsBackend::instance(); });

/// The first record of that name; a default one when there is none.
template <class T> const T& Find(const std::vector<T>& records, std::string_view name) {
    static const T untouched;
    const auto found = std::ranges::find(records, name, &T::name);
    return found == records.end() ? untouched : *found;
}

template <class T> T& FindOrAdd(std::vector<T>& records, std::string_view name) {
    const auto found = std::ranges::find(records, name, &T::name);
    if (found != records.end()) return *found;
    records.emplace_back().name = name;
    return records.back();
}

}  // namespace

// --- the record ---

void RoomsBackend::Init() {
    ReloadModel();
    FileIOChanges::instance()->OnChange({this, &RoomsBackend::ReloadModel});
}

void RoomsBackend::ReloadModel() {
    model_ = ProtoIO::LoadFromFileLocal<RoomDecoration>(filename).value_or(RoomDecoration());
}
void RoomsBackend::Save() const { ProtoIO::SaveToFileCS(filename, model_); }

void RoomsBackend::SetSelectedRoomIndex(int index) {
    if (std::exchange(model_.selectedRoomIndex, index) != index) Save();
}

void RoomsBackend::Reset() {
    model_.rooms.clear();
    Save();
}

std::optional<std::string> RoomsBackend::GetModelToSave() { return ProtoIO::SerializeModel(model_); }

bool RoomsBackend::LoadModelFromCloud(std::string_view bytes) {
    auto model = ProtoIO::LoadFromByteStream<RoomDecoration>(bytes);
    if (!model) return false;
    model_ = std::move(*model);
    Save();
    return true;
}

const ProtoModels::RoomDecoration::Room& RoomsBackend::Room(std::string_view name) const {
    return Find(model_.rooms, name);
}

void RoomsBackend::Change(std::string_view room, const std::function<void(Model::Room&)>& change) {
    change(FindOrAdd(model_.rooms, room));
    Save();
}

// --- the handles ---

bool RoomsBackend::RoomAccessor::isPassed() const { return instance()->Room(name).isPassed; }

void RoomsBackend::RoomAccessor::SetPassed(bool passed) const {
    if (passed != isPassed()) instance()->Change(name, [&](auto& room) { room.isPassed = passed; });
}

void RoomsBackend::RoomAccessor::ClearProgress() const {
    instance()->Change(name, [](auto& room) {
        room.isPassed = false;
        room.visualObjects.clear();
    });
}

bool RoomsBackend::VisualObjectAccessor::isOwned() const {
    return Find(instance()->Room(room).visualObjects, name).isOwned;
}

void RoomsBackend::VisualObjectAccessor::SetOwned(bool owned) const {
    if (owned != isOwned())
        instance()->Change(room, [&](auto& room) { FindOrAdd(room.visualObjects, name).isOwned = owned; });
}

int RoomsBackend::VisualObjectAccessor::selectedVariationIndex() const {
    return Find(instance()->Room(room).visualObjects, name).selectedVariationIndex;
}

void RoomsBackend::VisualObjectAccessor::SetSelectedVariationIndex(int index) const {
    if (index != selectedVariationIndex())
        instance()->Change(room,
                           [&](auto& room) { FindOrAdd(room.visualObjects, name).selectedVariationIndex = index; });
}

int RoomsBackend::VariantGroupAccessor::selectedVariationIndex() const {
    return Find(instance()->Room(room).variantGroups, name).selectedVariationIndex;
}

void RoomsBackend::VariantGroupAccessor::SetSelectedVariationIndex(int index) const {
    if (index != selectedVariationIndex())
        instance()->Change(room,
                           [&](auto& room) { FindOrAdd(room.variantGroups, name).selectedVariationIndex = index; });
}
