#include "game/persistence/records/GarageData.h"

#include "game/persistence/records/RecordEncoding.h"

namespace Msg {

RECORD(PartData) {
    FIELD(1, partName);
    FIELD(2, selectSkinMain);
    FIELD(3, selectSkinSub);
}

RECORD(CarData) {
    FIELD(1, unlockParts);
    FIELD(2, totalParts);
}

RECORD(GarageData) {
    FIELD(1, currSelectCarIndex);
    FIELD(2, listCarData);
}

}  // namespace Msg

ENCODED(Msg::GarageData);
