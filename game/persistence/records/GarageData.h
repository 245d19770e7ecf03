#pragma once
#include "game/persistence/records/Record.h"

/// The garage as a message of its own: the selected car, and the unlocked parts of each with their skins.
namespace Msg {

struct PartData : StoredRecord {
    std::string partName;
    int32_t selectSkinMain = 0;
    int32_t selectSkinSub = 0;
};

struct CarData : StoredRecord {
    std::vector<PartData> unlockParts;
    int32_t totalParts = 0;
};

struct GarageData : StoredRecord {
    int32_t currSelectCarIndex = 0;
    std::vector<CarData> listCarData;
};

}  // namespace Msg
