/*
 * Ties the fields of the stored records to the numbers by which their encoded form knows them. A
 * number must keep its field and its type, or records already on a device would be read wrongly; a
 * new field takes a number not yet used in its record. A member that is not listed here is not
 * stored and lives only in memory.
 */
#include "game/persistence/records/ProtoModels.h"

#include "game/persistence/records/RecordText.h"

namespace ProtoModels {

RECORD(InAppPurchaseDAO) {
    FIELD(1, coins);
    FIELD(2, purchasedSomething);
    FIELD(3, productId);
    FIELD(4, timeUtc);
    FIELD(5, receipt);
    FIELD(6, tag);
}

RECORD(GivenGiftsData) { FIELD(1, lastStageWhenGivenGift); }

RECORD(ExperimentData) {
    FIELD(1, guid);
    FIELD(2, isNewUserOnExperiment);
    FIELD(3, isBucketSet);
    FIELD(4, userBucket);
}

// The numbers count only within one record: userBucket is 1 here and 4 in ExperimentData.
RECORD(ExperimentsData) {
    FIELD(1, userBucket);
    FIELD(2, experiments);
    FIELD(3, isUserBucketSet);
}

// facebookPlayerId, applePlayerId and acceptedTermsOfService are not listed, so they stand at
// their defaults in a decoded profile, also in a copy made by ProtoIO::Clone.
RECORD(PlayerModel) {
    FIELD(9, coins);
    FIELD(10, stars);
    FIELD(11, creationTime);
    FIELD(19, multiplayerWins);
    FIELD(20, multiplayerLoses);
    FIELD(32, name);
    FIELD(38, lastTimeTookEnergy);
    FIELD(39, energy);
    FIELD(42, version);
    FIELD(43, purchases);
    FIELD(52, velmoraDollars);
    FIELD(72, sfxOff);
    FIELD(73, musicOff);
    FIELD(74, lastTimeMoodBoost);
    FIELD(75, mood);
    FIELD(79, canCloudSync);
    FIELD(80, sfxVolume);
    FIELD(81, musicVolume);
    // Holds its number for old profiles, so 82 is not free for another field.
    FIELD(82, diamonds);
    FIELD(85, timeWhenLastCollectedDailyCoins);
    FIELD(87, timesCollectedFreeCoins);
    FIELD(89, experiments);
    FIELD(92, ambientVolume);
    FIELD(123, language);
    FIELD(129, givenGiftsData);
    FIELD(130, isTestUser);
}

// UsedItemDAO derives from OwnedItemDAO and adds no fields, so this one list serves both. A field
// added to UsedItemDAO alone would not be stored by it.
template <class Visitor, class R>
    requires std::derived_from<std::remove_const_t<R>, OwnedItemDAO>
void VisitFields(Visitor& visit, R& record) {
    FIELD(1, name);
    FIELD(2, purchaseTime);
    FIELD(3, lastCheckTime);
    FIELD(4, timeLeft);
    FIELD(5, totalDuration);
    FIELD(6, count);
}

RECORD(OwnedItemsDAO) {
    FIELD(1, ownedItems);
    FIELD(2, usedItems);
}

RECORD(Match3Stages::Stage) {
    FIELD(1, stageName);
    FIELD(2, stageIndex);
    FIELD(3, isPassed);
    FIELD_ONE_BY_ONE(4, forbittenBoosters);
    FIELD(5, isIntroMessageShown);
    FIELD(6, timesPlayed);
}

RECORD(Match3Stages) {
    FIELD(1, passedStages);
    FIELD(2, stages);
}

RECORD(RoomDecoration::VisualObject) {
    FIELD(1, name);
    FIELD(2, isOwned);
    FIELD(3, selectedVariationIndex);
}

RECORD(RoomDecoration::VariantGroup) {
    FIELD(1, name);
    FIELD(2, selectedVariationIndex);
}

RECORD(RoomDecoration::Room) {
    FIELD(1, name);
    FIELD(2, isPassed);
    FIELD(3, visualObjects);
    FIELD(4, variantGroups);
}

RECORD(RoomDecoration) {
    FIELD(1, rooms);
    FIELD(2, selectedRoomIndex);
}

RECORD(AppRateDAO) {
    FIELD(1, timestampWhenAskedForRate);
    FIELD(2, playerGamesSinceLastRate);
    FIELD(3, timesRateShown);
    FIELD(4, isUserEnjoying);
    FIELD(5, userRatedApp);
    FIELD(6, stagesPassedSinceLastRate);
    FIELD(7, multiplayerGamesSinceLastRate);
    FIELD(8, userDoesNotLikeApp);
}

std::string OwnedItemsDAO::ToString() const { return encoding::AsData(*this).ToJson(); }
std::string Match3Stages::ToString() const { return encoding::AsData(*this).ToJson(); }
std::string RoomDecoration::ToString() const { return encoding::AsData(*this).ToJson(); }

}  // namespace ProtoModels

// These five each fill a file of their own; the other records above are stored as parts inside
// them.
ENCODED(ProtoModels::PlayerModel);
ENCODED(ProtoModels::OwnedItemsDAO);
ENCODED(ProtoModels::Match3Stages);
ENCODED(ProtoModels::RoomDecoration);
ENCODED(ProtoModels::AppRateDAO);
