#pragma once

#include "engine/core/Fields.h"

/// What the reporting services know the game and its partners by: "config/TrackerSettings.json".
struct TrackerSettings : engine::Asset {
    FIELDS(TrackerSettings, engine::Record, adRevenueSource, adPlatform, SdkName, signature)

    // The advertising service's name, as each of the three services spells it.
    std::string adRevenueSource, adPlatform, SdkName;
    std::string signature;  // the public key with which receipts are checked

    static const TrackerSettings& Get();
};
