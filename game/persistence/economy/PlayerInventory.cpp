#include "game/persistence/economy/PlayerInventory.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/ProtoIO.h"

using namespace engine;
using ProtoModels::OwnedItemDAO;
using ProtoModels::OwnedItemsDAO;
using ProtoModels::UsedItemDAO;

namespace {

const CloudRecord inTheCloud(CloudSave::ownedPath, []() -> ICloudSave* { return &PlayerInventory::instance()->owned; });

template <class Items> auto Find(Items& items, std::string_view name) {
    const auto found = std::ranges::find(items, name, &OwnedItemDAO::name);
    return found == items.end() ? nullptr : &*found;
}

}  // namespace

OwnedItems::OwnedItems(std::string filename) : OwnedItemsFilename(std::move(filename)) {
    ReloadModel();
    FileIOChanges::instance()->OnChange({this, &OwnedItems::ReloadModel});
}

void OwnedItems::ReloadModel() {
    const auto stored = ProtoIO::LoadFromFileLocal<OwnedItemsDAO>(OwnedItemsFilename);
    ownedItems = stored.value_or(OwnedItemsDAO());
    if (!stored) Write();
}

void OwnedItems::Write() const { ProtoIO::SaveToFileCS(OwnedItemsFilename, ownedItems); }

void OwnedItems::Save() {
    Write();
    CloudSave::instance()->ProgressMade();
    changed();
}

const OwnedItemDAO* OwnedItems::GetItemWithName(std::string_view name) const {
    return Find(ownedItems.ownedItems, name);
}

template <class Item> Item& OwnedItems::FindOrAdd(std::vector<Item>& items, std::string_view name) {
    if (Item* found = Find(items, name)) return *found;
    items.emplace_back().name = name;
    Write();
    return items.back();
}

OwnedItemDAO& OwnedItems::GetOrCreateItemWithName(std::string_view name) {
    return FindOrAdd(ownedItems.ownedItems, name);
}

UsedItemDAO& OwnedItems::GetOrCreateUsedItemWithName(std::string_view name) {
    return FindOrAdd(ownedItems.usedItems, name);
}

void OwnedItems::AddToOwned(std::string_view name, bool canStockpile) {
    Log::Debug("addToOwned");
    if (!canStockpile && isOwned(name)) return Log::Debug("addToOwned - cancelled");
    ownedItems.ownedItems.emplace_back().name = name;
    Save();
}

std::optional<std::string> OwnedItems::GetModelToSave() { return ProtoIO::SerializeModel(ownedItems); }

bool OwnedItems::LoadModelFromCloud(std::string_view bytes) {
    auto items = ProtoIO::LoadFromByteStream<OwnedItemsDAO>(bytes);
    if (!items) return false;
    ownedItems = std::move(*items);
    Save();
    return true;
}

PlayerInventory* PlayerInventory::instance() { return Single<PlayerInventory>(); }

void PlayerInventory::AddTo(std::string_view name, int64_t amount) {
    owned.GetOrCreateItemWithName(name).count += amount;
    owned.Save();
}

void PlayerInventory::SetCount(std::string_view name, int64_t count) {
    owned.GetOrCreateItemWithName(name).count = std::max<int64_t>(count, 0);
    owned.Save();
}

void PlayerInventory::SetUsed(std::string_view name, int64_t count) {
    owned.GetOrCreateUsedItemWithName(name).count = count;
    owned.Save();
}

void PlayerInventory::Add(BoosterType type, int amount) {
    if (amount < 0 && HasTimedBooster(type)) return;
    AddTo(BoosterId(type), amount);
}

bool PlayerInventory::IsTimeout(const OwnedItemDAO* item) {
    return !item || item->purchaseTime + item->totalDuration < Clock::Now();
}

int64_t PlayerInventory::GetLeftTime(std::string_view name) const {
    const OwnedItemDAO* item = owned.GetItemWithName(name);
    return item ? std::max<int64_t>(0, item->purchaseTime + item->totalDuration - Clock::Now()) : 0;
}

void PlayerInventory::AddTimedItem(std::string_view name, int64_t duration, bool canStockpile) {
    OwnedItemDAO& item = owned.GetOrCreateItemWithName(name);
    const bool goesOn = canStockpile && !IsTimeout(&item);
    if (!goesOn) item.purchaseTime = Clock::Now();
    item.totalDuration = item.timeLeft = duration + (goesOn ? item.totalDuration : 0);
    owned.Save();
}

void PlayerInventory::BuyTimedItem(Item item, int64_t duration) {
    if (!IsOwned(NameOf(item))) BuyItem(item, false);
    OwnedItemDAO& bought = owned.GetOrCreateItemWithName(NameOf(item));
    bought.purchaseTime = bought.lastCheckTime = Clock::Now();
    bought.timeLeft = bought.totalDuration = duration;
    owned.Save();
}
