// The game keeps none of these: what the player did to the cars is in RoomsBackend.
#include "game/persistence/records/GarageData.h"

#include "game/persistence/records/RecordText.h"

namespace Msg {

RECORD(PartData) {
    FIELD(PartData::PartNameFieldNumber, partName);
    FIELD(PartData::SelectSkinMainFieldNumber, selectSkinMain);
    FIELD(PartData::SelectSkinSubFieldNumber, selectSkinSub);
}

RECORD(CarData) {
    FIELD(CarData::UnlockPartsFieldNumber, unlockParts);
    FIELD(CarData::TotalPartsFieldNumber, totalParts);
}

RECORD(GarageData) {
    FIELD(GarageData::CurrSelectCarIndexFieldNumber, currSelectCarIndex);
    FIELD(GarageData::ListCarDataFieldNumber, listCarData);
}

template <class T> std::string Message<T>::ToByteArray() const { return Encode(static_cast<const T&>(*this)); }

template <class T> std::string Message<T>::ToString() const {
    return encoding::AsData(static_cast<const T&>(*this), true).ToJson();
}

template <class T> void Message<T>::MergeFrom(const T& other) { MergeFrom(other.ToByteArray()); }

// The encoding is made so that two messages one after the other read as their merger.
template <class T> bool Message<T>::MergeFrom(std::string_view bytes) {
    std::optional<T> merged = Decode<T>(ToByteArray().append(bytes));
    if (merged) static_cast<T&>(*this) = std::move(*merged);
    return merged.has_value();
}

template struct Message<PartData>;
template struct Message<CarData>;
template struct Message<GarageData>;

}  // namespace Msg

ENCODED(Msg::PartData);
ENCODED(Msg::CarData);
ENCODED(Msg::GarageData);
