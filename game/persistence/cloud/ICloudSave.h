#pragma once
#include <optional>
#include <string>
#include <string_view>

/// The holder of a record that follows the player from device to device.
class ICloudSave {
public:
    virtual ~ICloudSave() = default;

    /// The record's bytes as it stands now, read first if need be; none when that fails.
    virtual std::optional<std::string> GetModelToSave() = 0;
    /// Replaces the record, on the device too. False, with the record as it was, for bytes that cannot be read.
    virtual bool LoadModelFromCloud(std::string_view bytes) = 0;
    /// Makes the record that of a player who has just begun. For most, that is one with nothing in it.
    virtual void StartAnew() {
        if (!LoadModelFromCloud("")) LoadModelFromCloud("{}");  // a record is either encoded or JSON
    }
};
