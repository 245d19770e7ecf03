// The game keeps none of these: what the player did to the cars is in RoomsBackend.
#pragma once

#include "game/persistence/records/Record.h"

/// The garage as a message of its own: the selected car, and the unlocked parts of each with their skins.
namespace Msg {

/// What each of the messages can do.
template <class T> struct Message : StoredRecord {
    /// Takes the other's values where they are not zero, and appends its lists and unknown fields.
    void MergeFrom(const T& other);
    /// False, with nothing changed, for bytes that are no such message.
    bool MergeFrom(std::string_view bytes);

    T Clone() const { return static_cast<const T&>(*this); }
    std::string ToByteArray() const;
    int CalculateSize() const { return int(ToByteArray().size()); }
    size_t GetHashCode() const { return std::hash<std::string>()(ToByteArray()); }
    std::string ToString() const;  // as JSON, without the fields that are zero

    friend bool operator==(const T& a, const T& b) { return a.ToByteArray() == b.ToByteArray(); }
};

struct PartData : Message<PartData> {
    static constexpr int PartNameFieldNumber = 1, SelectSkinMainFieldNumber = 2, SelectSkinSubFieldNumber = 3;

    std::string partName;
    int32_t selectSkinMain = 0;
    int32_t selectSkinSub = 0;
};

struct CarData : Message<CarData> {
    static constexpr int UnlockPartsFieldNumber = 1, TotalPartsFieldNumber = 2;

    std::vector<PartData> unlockParts;
    int32_t totalParts = 0;
};

struct GarageData : Message<GarageData> {
    static constexpr int CurrSelectCarIndexFieldNumber = 1, ListCarDataFieldNumber = 2;

    int32_t currSelectCarIndex = 0;
    std::vector<CarData> listCarData;
};

}  // namespace Msg
