#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Fields.h"

/// All members of the player's record, in the order in which its file holds them.
#define USER_DATA_MEMBERS                                                                                              \
    coin, level, preLevel, life, lifeConsumeTime, exp, medal, moneySpend, LastBuyTime, soundEnabled, firstEnterGame,   \
        musicEnabled, scrollNum, stage, finishTaskString, currDoTaskString, plotFinishNum, unlimitedLife,              \
        lifeRecoverTime, unlimitedLifeTM, unlimitedLifeStartTM, language, tutorialProgress, bombNumber,                \
        rainBowBallNumber, doubleBeesNumber, malletNumber, magicMalletNumber, gloveNumber, shuffleNumber,              \
        rowRocketNumber, colRocketNumber, randomRocketNumber, SaveDate, SaveMonth, SaveYear, DailyBonuseArray,         \
        boosterTutorialShow, boosterPurchaseData, currentVersion, UnlockAreaBomb, UnlockDoubleBee, UnlockColorBomb,    \
        UnlockSpoon, UnlockHammar, UnlockGlove, NoGoldLevelSend, NoLifeLevelSend, DayPassLevelSend, FirstDownloadTime, \
        FirstDownloadVersion, lastVersion, nowVersion, isFreshMan, ShowMagicBook, rateVersion, BankNum, ComboStartTM,  \
        ComboTM, isComboing, ComboShowNum, LastLoginTime

namespace Match3Core {

/// What the level screens know of the player. Coins, boosters and lives stand here as copies: the wallet, the inventory
/// and the lives module are the truth. Members that nothing reads stay, because the file holds them. Times are whole
/// seconds since year 1.
struct UserData {
    FIELDS(UserData, engine::Record, USER_DATA_MEMBERS)

    int32_t coin = 0;
    int32_t level = 1;     // the next one to play
    int32_t preLevel = 0;  // the one whose tutorial began last
    int32_t life = 5;
    int64_t lifeConsumeTime = -1;  // when the next life began to come back; -1 for none on its way
    int32_t exp = 0, medal = 0, moneySpend = 0;
    int64_t LastBuyTime = 0;
    bool soundEnabled = true, firstEnterGame = true, musicEnabled = true;
    int32_t scrollNum = 0;
    int32_t stage = 1;
    std::string finishTaskString, currDoTaskString;
    int32_t plotFinishNum = 0;
    bool unlimitedLife = false;
    int64_t lifeRecoverTime = -1;
    int64_t unlimitedLifeTM = -1, unlimitedLifeStartTM = -1;  // how long, and since when
    int32_t language = 0;                                     // a number of Language
    int32_t tutorialProgress = 1;
    int32_t bombNumber = 0, rainBowBallNumber = 0, doubleBeesNumber = 0, malletNumber = 0, magicMalletNumber = 0,
            gloveNumber = 0, shuffleNumber = 0, rowRocketNumber = 0, colRocketNumber = 0, randomRocketNumber = 0;
    int32_t SaveDate = 0, SaveMonth = 0, SaveYear = 0;
    std::vector<int32_t> DailyBonuseArray;  // of DropType
    std::vector<bool> boosterTutorialShow = std::vector<bool>(3);
    std::vector<int32_t> boosterPurchaseData = std::vector<int32_t>(12);  // by DropType - 1
    int32_t currentVersion = 0;
    bool UnlockAreaBomb = false, UnlockDoubleBee = false, UnlockColorBomb = false, UnlockSpoon = false,
         UnlockHammar = false, UnlockGlove = false;
    bool NoGoldLevelSend = false, NoLifeLevelSend = false;
    std::vector<bool> DayPassLevelSend = std::vector<bool>(9);
    int64_t FirstDownloadTime = -1;
    std::string FirstDownloadVersion, lastVersion, nowVersion;
    bool isFreshMan = true, ShowMagicBook = false;
    std::string rateVersion;
    int32_t BankNum = 0;
    int64_t ComboStartTM = 0, ComboTM = 0;
    bool isComboing = false;
    int32_t ComboShowNum = 0;
    int64_t LastLoginTime = -1;

    // --- the game itself calls none of these ---
    bool isNewData() const { return level == 1 && coin == 100 && scrollNum == 0; }
};

}  // namespace Match3Core
