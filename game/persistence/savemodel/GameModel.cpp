/*
 * Lists the stored fields of the save model and its parts, builds Encode and Decode for the whole
 * model from them, and lets one model take over another. Saved files know a field by its number
 * alone: changing or reusing one makes older files read wrongly, while the order of the lines only
 * sets the order of the bytes. GameModel's list also drives TakeOver, where TakePart walks the
 * parts of one model and FindPart finds the part with the same number in the other.
 */
#include "game/persistence/savemodel/GameModel.h"

#include "game/persistence/records/RecordText.h"
#include "game/persistence/savemodel/GameModelText.h"

RECORD(QuestModel) {
    FIELD(1, curQuestId);
    FIELD(2, currentProgress);
    FIELD(3, lastProgress);
    FIELD(4, lastQuestTicks);
    FIELD(5, isComplete);
    FIELD(6, completeQuestIds);
    FIELD(7, isStart);
}

RECORD(RankModel) {
    FIELD(1, haveReward);
    FIELD(2, rewardId);
    FIELD(3, isSettled);
    FIELD(4, score);
}

RECORD(IAAModel) {
    FIELD(1, boxGotTimes);
    FIELD(2, lastBoxGetTicks);
    FIELD(3, coinGotTimes);
    FIELD(4, lastCoinGetTicks);
}

RECORD(ShopModel) {
    FIELD(1, initTime);
    FIELD(2, starterSaleIsPurchased);
    FIELD(3, boxGotTimes);
    FIELD(4, lastBoxGetTicks);
    FIELD(5, coinGotTimes);
    FIELD(6, lastCoinGetTicks);
    FIELD(7, newStarterIsPurchased);
    FIELD(8, isPurchasedNoAds);
}

RECORD(BattlePassModel::CurrentBattlePassModel) {
    FIELD(1, startTime);
    FIELD(2, ownsBattlePass);
    // Each tier is stored as a small record: tier 1, Unlocked, becomes 1A 04 08 01 10 01. Tier 0,
    // Locked, consists of zeros and leaves an empty entry, which still reads back as tier 0.
    FIELD(3, freeRewardStates);
    FIELD(4, premiumRewardStates);
    FIELD(5, playerKeyCount);
    FIELD(6, battlePassUnlockLevel);
    FIELD(7, bankClaimCount);
}

RECORD(BattlePassModel) {
    FIELD(1, initTime);
    FIELD(2, allBattlePassModel);
}

RECORD(WeeklyMonthBonusModel) {
    FIELD(1, weeklyStartTime);
    FIELD(2, monthStartTime);
    FIELD(3, noAdsTime);
    FIELD(4, weeklyRewardStates);
    FIELD(5, monthRewardStates);
}

RECORD(GuideModel) {
    FIELD(1, isOpenStreakGuide);
    FIELD(2, isOpenWeekGuide);
    FIELD(3, isOpenMonthGuide);
    FIELD(4, isOpenBattlePassGuide);
    FIELD(5, isOpenShopGuide);
    FIELD(6, IsOpenQuestGuide);
    FIELD(7, IsFirstClickTaskListBtn);
    FIELD(8, IsFirstClickFixItBtn);
    FIELD(9, IsSecondClickTaskListBtn);
    FIELD(10, IsSecondClickFixItBtn);
    FIELD(11, IsThirdClickTaskListBtn);
    FIELD(12, IsThirdClickFixItBtn);
    FIELD(13, IsFisrtClickPlayBtn);
    FIELD(14, IsFisrtOutOfMoves);
    FIELD(15, IsSecondClickPlayBtn);
    FIELD(16, IsThirdClickPlayBtn);
    FIELD(17, IsShowMoneyGuide);
    FIELD(18, IsShowBattlePassPlayGuide);
}

RECORD(MailModel::MailStoreModel) {
    FIELD(1, id);
    FIELD(2, title);
    FIELD(3, text);
    FIELD(4, isClaimedRewrad);
    FIELD(5, rewardIds);
    FIELD(6, isDelete);
}

RECORD(MailModel) { FIELD(1, mailStoreModel); }

RECORD(MonopolyModel::MonopolyMapModel) {
    // Packed with its zeros, so positions hold: {0, 2, 0} is stored as 0A 03 00 02 00.
    FIELD(1, gridLevelList);
    FIELD(2, mapRewardList);
}

RECORD(MonopolyModel) {
    FIELD(1, curMapId);
    FIELD(2, curStep);
    FIELD(3, curSpinCount);
    FIELD(4, mapModelDic);
    FIELD(5, rollTimes);
    FIELD(6, unlockTime);
}

RECORD(SaveFixModel) { FIELD(1, isFixSave28); }

RECORD(LimitTimeGameModel::PlayerInfo) {
    FIELD(1, id);
    FIELD(2, fakeName);
    FIELD(3, avatarPath);
    // The name as spelled here is the key in the JSON. The bytes do not hold it, so a rename
    // leaves saved files readable.
    FIELD(4, curForwardSetp);
    FIELD(5, totalSetp);
    FIELD(6, difficultId);
}

RECORD(LimitTimeGameModel) {
    FIELD(1, curStartLevel);
    FIELD(2, lastStartTime);
    FIELD(3, playerInfoList);
    FIELD(4, firstRewardList);
    FIELD(5, secondRewardList);
    FIELD(6, thirdRewardList);
    FIELD(7, rankIdList);
    FIELD(8, startedLevelList);
    FIELD(9, isClaimedReward);
}

RECORD(PolarSurvivalModel) {
    FIELD(1, preStartLevel);
    FIELD(2, preStartTime);
    FIELD(3, curStartLevel);
    FIELD(4, curStartTime);
    FIELD(5, curPlayerCount);
    // Ongoing is 0 and therefore not stored; a missing field reads back as Ongoing.
    FIELD(6, curEventState);
    FIELD(7, curUnlockTime);
    FIELD(8, isClaimedReward);
    FIELD(9, isFirstOpenPolarSurvivalPregamePanel);
}

RECORD(SeasonBattleModel) {
    FIELD(1, passedLevel);
    FIELD(2, isFirstOpenSeasonPregamePanel);
}

RECORD(DialogModel) {
    FIELD(1, isFirstOpenSeasonLevel);
    FIELD(2, isFirstOpenRacingTime);
    FIELD(3, isFirstOpenPolarSurvival);
}

RECORD(PlayerInfoModel) {
    FIELD(1, lastLoginTime);
    FIELD(2, retryDiscountNum);
    FIELD(3, adsRetriveCount);
}

RECORD(PiggyBankModel) {
    FIELD(1, curStartTime);
    FIELD(2, curCoins);
    FIELD(3, maxCoins);
    FIELD(4, curEventState);
    FIELD(5, curUnlockTime);
    FIELD(6, isClaimedReward);
    FIELD(7, purchaseCount);
    FIELD(8, lastRefreshTime);
}

RECORD(SpecialSaleModel) {
    FIELD(1, firstStartTime);
    FIELD(2, currentClaimIndex);
    FIELD(3, lastCycleNumber);
}

// Every field here must be a shared_ptr, the one kind TakePart accepts. A null part is not stored
// but an empty one is, so a part once created is still there after reading.
RECORD(GameModel) {
    FIELD(1, questModel);
    FIELD(2, rankModel);
    FIELD(3, IAAModel);
    FIELD(4, battlePassModel);
    FIELD(5, shopModel);
    FIELD(6, weeklyMonthBonusModel);
    FIELD(7, guideModel);
    FIELD(8, mailModel);
    FIELD(9, monopolyModel);
    FIELD(10, saveFixModel);
    FIELD(11, limitTimeGameModel);
    FIELD(12, polarSurvivalModel);
    FIELD(13, seasonBattleModel);
    FIELD(14, dialogModel);
    FIELD(15, PlayerInfoModel);
    FIELD(16, piggyBankModel);
    FIELD(17, specialSaleModel);
}

ENCODED(GameModel);

namespace {

// Finds a member by its number at run time. The parts differ in type, so the address is handed out
// without one.
struct FindPart {
    int number;
    void* part = nullptr;

    template <class T> void operator()(int at, T& held) {
        if (at == number) part = &held;
    }
};

struct TakePart {
    GameModel& other;

    template <class T> void operator()(int number, std::shared_ptr<T>& mine) {
        FindPart find{number};
        VisitFields(find, other);
        // The same list and the same number lead to the same member, so the type is right and the
        // address is not null. This needs each number in the list to be unique.
        auto& theirs = *static_cast<std::shared_ptr<T>*>(find.part);
        if (mine && theirs) {
            *mine = std::move(*theirs);
        } else {
            // At least one side is null here. A part that was missing is taken over whole; one
            // that the other model lacks is released, so keep no plain reference to it across the
            // call.
            mine = std::move(theirs);
        }
    }
};

}  // namespace

void GameModel::TakeOver(GameModel other) {
    TakePart take{other};
    VisitFields(take, *this);
    // Replaced, not appended, as the old bytes belong to the state that is given up.
    unknownFields = std::move(other.unknownFields);
}

std::string ToString(const GameModel& model) { return encoding::AsData(model).ToJson(); }
