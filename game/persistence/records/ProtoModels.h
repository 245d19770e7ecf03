#pragma once
#include "game/persistence/records/Record.h"

/// The older records, each in a file of its own.
namespace ProtoModels {

struct InAppPurchaseDAO : StoredRecord {
    int32_t coins = 0;
    bool purchasedSomething = false;
    std::string productId;
    int64_t timeUtc = 0;
    std::string receipt;  // the store's token of the purchase
    std::string tag;
};

struct GivenGiftsData : StoredRecord {
    int32_t lastStageWhenGivenGift = 0;
};

struct ExperimentData : StoredRecord {
    std::string guid;
    bool isNewUserOnExperiment = false;
    bool isBucketSet = false;
    int32_t userBucket = 0;
};

struct ExperimentsData : StoredRecord {
    int32_t userBucket = 0;
    std::vector<ExperimentData> experiments;
    bool isUserBucketSet = false;
};

/// The player's profile, "player.bytes".
struct PlayerModel : StoredRecord {
    int32_t coins = 0;
    int32_t stars = 0;         // the currency `diamonds`
    int64_t creationTime = 0;  // UTC
    int32_t multiplayerWins = 0;
    int32_t multiplayerLoses = 0;
    std::string name;
    int64_t lastTimeTookEnergy = 0;
    float energy = 0;  // as it was at lastTimeTookEnergy
    int32_t version = 0;
    std::vector<InAppPurchaseDAO> purchases;
    int32_t velmoraDollars = 0;
    bool sfxOff = false;
    bool musicOff = false;
    int64_t lastTimeMoodBoost = 0;
    float mood = 0;
    bool canCloudSync = false;
    float sfxVolume = 0;
    float musicVolume = 0;
    int32_t diamonds = 0;  // of earlier builds; the balance of the currency stands in `stars`
    int64_t timeWhenLastCollectedDailyCoins = 0;
    int32_t timesCollectedFreeCoins = 0;
    std::shared_ptr<ExperimentsData> experiments;
    float ambientVolume = 0;
    std::string language;
    std::shared_ptr<GivenGiftsData> givenGiftsData;
    bool isTestUser = false;

    // Only in memory.
    std::string facebookPlayerId;
    std::string applePlayerId;
    bool acceptedTermsOfService = false;
};

/// An item that is counted, runs for a time or is simply owned. Times and durations are ticks of the local clock.
struct OwnedItemDAO : StoredRecord {
    std::string name;
    int64_t purchaseTime = 0;
    int64_t lastCheckTime = 0;
    int64_t timeLeft = 0;
    int64_t totalDuration = 0;
    int64_t count = 0;
};

struct UsedItemDAO : OwnedItemDAO {};

/// The inventory, "playerInventory.bytes".
struct OwnedItemsDAO : StoredRecord {
    std::vector<OwnedItemDAO> ownedItems;
    std::vector<UsedItemDAO> usedItems;

    // --- the game itself calls none of these ---
    std::string ToString() const;  // as JSON
};

/// The boosters as the stage record numbers them; the inventory has an enumeration of its own.
enum class BoosterType : int32_t { BombBooster, DiscoBooster, VericalRocketBooster };

/// The progress on the stage list, "st.bytes".
struct Match3Stages : StoredRecord {
    struct Stage : StoredRecord {
        std::string stageName;
        int32_t stageIndex = 0;
        bool isPassed = false;
        std::vector<BoosterType> forbittenBoosters;
        bool isIntroMessageShown = false;
        int32_t timesPlayed = 0;
    };

    int32_t passedStages = 0;
    std::vector<Stage> stages;

    // --- the game itself calls none of these ---
    std::string ToString() const;  // as JSON
};

/// The progress in the garage, "r.bytes".
struct RoomDecoration : StoredRecord {
    struct VisualObject : StoredRecord {
        std::string name;
        bool isOwned = false;
        int32_t selectedVariationIndex = 0;
    };
    struct VariantGroup : StoredRecord {
        std::string name;
        int32_t selectedVariationIndex = 0;
    };
    struct Room : StoredRecord {
        std::string name;
        bool isPassed = false;
        std::vector<VisualObject> visualObjects;
        std::vector<VariantGroup> variantGroups;
    };

    std::vector<Room> rooms;
    int32_t selectedRoomIndex = 0;

    std::string ToString() const;  // as JSON
};

/// When the player was asked to rate the game, "internalRB.byte".
struct AppRateDAO : StoredRecord {
    int64_t timestampWhenAskedForRate = 0;
    int32_t playerGamesSinceLastRate = 0;
    int32_t timesRateShown = 0;
    bool isUserEnjoying = false;
    bool userRatedApp = false;
    int32_t stagesPassedSinceLastRate = 0;
    int32_t multiplayerGamesSinceLastRate = 0;
    bool userDoesNotLikeApp = false;
};

}  // namespace ProtoModels
