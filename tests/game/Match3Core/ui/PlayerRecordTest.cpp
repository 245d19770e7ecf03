#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/storage/Encoding.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/MessageDispatcher.h"
#include "game/Match3Core/ui/record/FileIOHelper.h"
#include "game/Match3Core/ui/record/ObjectGraph.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/filestore/QzFileIO.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;
using namespace Match3Core;

namespace {

std::string Text(const UserData& record) { return WriteRecord(record).ToJson(); }

UserData Veteran() {
    UserData record;
    record.coin = -5;
    record.level = 312;
    record.lifeConsumeTime = 63'900'000'000;
    record.finishTaskString = "wheels, doors — übrig";
    record.plotFinishNum = 1 << 30;
    record.language = 15;
    record.DailyBonuseArray = {5, 8};
    record.boosterTutorialShow = {true, false, true};
    record.boosterPurchaseData[6] = 4;
    record.isComboing = true;
    record.LastLoginTime = 1'700'000'000;
    return record;
}

}  // namespace

TEST(PlayerRecordStream, KeepsEveryMember) {
    const std::string bytes = ObjectGraph::Write(Veteran());
    const auto record = ObjectGraph::Read(bytes);
    ASSERT_TRUE(record);
    EXPECT_EQ(Text(*record), Text(Veteran()));
    // The header, the library, then the class with its 62 members.
    EXPECT_EQ(ToHex(bytes.substr(0, 22)), "0001000000FFFFFFFF01000000000000000C02000000");
    const size_t name = bytes.find("\x13Match3Core.UserData\x3E");  // their lengths and the count stand around the name
    EXPECT_EQ(ToHex(bytes.substr(name - 5, 5)), "0501000000");
    EXPECT_EQ(bytes.back(), '\x0B');
}

TEST(PlayerRecordStream, WhatAnOlderBuildDidNotWriteIsZero) {
    std::string bytes = ObjectGraph::Write(UserData());
    for (const char* member : {"isFreshMan", "LastLoginTime"}) bytes[bytes.find(member)] = '_';
    const auto record = ObjectGraph::Read(bytes);
    ASSERT_TRUE(record);
    EXPECT_EQ(std::tuple(record->isFreshMan, record->LastLoginTime, record->life), std::tuple(false, 0, 5));
}

TEST(PlayerRecordStream, RefusesWhatIsDamagedOrOfAnotherClass) {
    Log::listener = [](LogLevel, std::string_view) { return true; };
    const std::string bytes = ObjectGraph::Write(Veteran());
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_FALSE(ObjectGraph::Read(bytes.substr(0, length))) << length;
    std::string other = bytes;
    other.replace(other.find("UserData"), 8, "UserDate");
    EXPECT_FALSE(ObjectGraph::Read(other));
    for (size_t at = 0; at < bytes.size(); ++at)  // whatever comes of it, it ends
        for (char value : {'\0', '\x7F', '\xFF'}) {
            std::string changed = bytes;
            changed[at] = value;
            ObjectGraph::Read(changed);
        }
    Log::listener = nullptr;
}

/// The record, with one member: the first of some lists, each of which holds the next one a hundred times, and the last
/// one a text.
static std::string OneThingNamedAgainAndAgain(int lists, const std::string& last) {
    const auto number = [](int32_t value) { return std::string(reinterpret_cast<const char*>(&value), sizeof value); };
    const auto text = [](std::string_view value) { return char(value.size()) + std::string(value); };
    const auto reference = [&](int32_t id) { return '\x09' + number(id); };
    std::string bytes = '\0' + number(1) + number(-1) + number(1) + number(0);
    bytes +=
        '\x05' + number(1) + text("Match3Core.UserData") + number(1) + text("DailyBonuseArray") + '\x02' + number(2);
    bytes += reference(10);
    for (int id = 10; id < 10 + lists; ++id) {
        bytes += '\x04' + number(id) + text("System.Collections.Generic.List`1[[]]") + number(2) + text("_items") +
                 text("_size") + '\x02' + '\0' + '\x08' + reference(id + 10) + number(100);
        bytes += '\x07' + number(id + 10) + '\0' + number(1) + number(100) + '\x04' + text("") + number(2);
        for (int i = 0; i < 100; ++i) bytes += reference(id + 1);
    }
    return bytes + '\x06' + number(10 + lists) + text(last) + '\x0B';
}

TEST(PlayerRecordStream, AFewBytesThatNameOneThingAgainAndAgainAreRefused) {
    std::string said;
    Log::listener = [&](LogLevel, std::string_view line) {
        said = line;
        return true;
    };
    for (const auto& [lists, last] : {std::pair{4, std::string()}, {2, std::string(127, 'x')}}) {
        said.clear();
        EXPECT_FALSE(ObjectGraph::Read(OneThingNamedAgainAndAgain(lists, last)));
        EXPECT_THAT(said, testing::HasSubstr("too many references"));
    }
    Log::listener = nullptr;
}

TEST(PlayerRecordCipher, IsThatOfOtherPrograms) {  // openssl enc -des-ede3-cbc
    const DesEncryption cipher("Rusty-Bolts+Shiny-Chrome=Happy");
    EXPECT_EQ(ToHex(cipher.Encrypt("hello garage")), "88F6B951C69B5DE6E81E9476B0C37402");
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("hello garage")), "hello garage");
}

struct PlayerRecord : GameFixture {
    static UserDataManager& Player() { return *UserDataManager::Instance(); }
    /// Puts a record where an earlier run would have left it.
    void Leave(const UserData& record) {
        QzFileIO::instance()->Write(
            "GameData.dat", DesEncryption("Rusty-Bolts+Shiny-Chrome=Happy").Encrypt(ObjectGraph::Write(record)));
        Restart();
    }
};

TEST_F(PlayerRecord, BeginsAnewAndComesBack) {
    EXPECT_EQ(Player().GetLevel(), 1);
    EXPECT_EQ(Player().GetService().life, 5);
    EXPECT_EQ(Player().GetService().tutorialProgress, 1);
    Player().IncreaseLevel();
    Player().SetFinishTaskString("doors");
    Restart();
    EXPECT_EQ(Player().GetLevel(), 2);
    EXPECT_EQ(Player().GetFinishTaskString(), "doors");
}

TEST_F(PlayerRecord, ShowsTheTruthOfWalletAndInventoryAtOnce) {
    QzPlayerSettings::instance()->walletManager.SetCurrency(CurrencyType::coins, 1234);
    PlayerInventory::instance()->SetOwned(PowerupType::Dice, 7);
    EXPECT_EQ(Player().GetCoin(), 1234);
    EXPECT_EQ(Player().GetService().shuffleNumber, 7);
}

TEST_F(PlayerRecord, OlderOnesAreCompleted) {
    struct {
        int stored, loaded;
    } const tutorials[] = {{2, 2}, {3, 3}, {4, 3}, {5, 3}, {6, 6}};
    for (const auto& [stored, loaded] : tutorials) {
        UserData old;
        old.tutorialProgress = stored;
        old.boosterPurchaseData.clear();
        old.FirstDownloadTime = 0;
        old.nowVersion = "0.9.1";
        Leave(old);
        const UserData& record = Player().GetService();
        EXPECT_EQ(record.tutorialProgress, loaded);
        EXPECT_EQ(record.boosterPurchaseData.size(), 12u);
        EXPECT_EQ(record.FirstDownloadTime, -1);
        EXPECT_EQ(record.lastVersion, "0.9.1");
        EXPECT_EQ(record.nowVersion, "1.0.0");
    }
}

TEST_F(PlayerRecord, AnUnreadableFileIsSetAsideAndTheGameGoesOn) {
    QzFileIO::instance()->Write("GameData.dat", "no record at all");
    Restart();
    EXPECT_EQ(Player().GetLevel(), 1);
    game->Step();
    EXPECT_TRUE(std::filesystem::exists(Saves() / "GameData.dat.unreadable"));
}

TEST_F(PlayerRecord, TheCloudsCopyIsCheckedAndCompleted) {
    errors.Allow("a number was expected");
    Player().IncreaseLevel();
    for (const char* bad : {"", "null", "{", "[1]", R"({"level": "many"})"}) {
        EXPECT_FALSE(Player().LoadModelFromCloud(bad)) << bad;
        EXPECT_EQ(Player().GetLevel(), 2);
    }
    EXPECT_TRUE(Player().LoadModelFromCloud(
        R"({"level": 41, "rateVersion": null, "boosterPurchaseData": null, "BankNum": 90000})"));
    EXPECT_EQ(Player().GetLevel(), 41);
    EXPECT_EQ(Player().GetBankNum(), 12'000);
    EXPECT_EQ(Player().GetService().boosterPurchaseData.size(), 12u);
    const std::string copy = *Player().GetModelToSave();
    EXPECT_THAT(copy, testing::HasSubstr(R"("level":41)"));
}

TEST_F(PlayerRecord, StageAndTaskAreSavedAsTheyChange) {
    Player().IncressStage();
    Player().SetCurrDoTaskString("wheels");
    Restart();
    EXPECT_EQ(std::tuple(Player().GetStage(), Player().GetCurrDoTaskString()), std::tuple(2, "wheels"));
    EXPECT_FALSE(Player().GetService().isNewData());
}

TEST_F(PlayerRecord, CountsStayWithinTheirLimits) {
    for (const auto& [set, kept] : {std::pair{-5, 0}, {12'000, 12'000}, {12'001, 12'000}}) {
        Player().SetBankNum(set);
        EXPECT_EQ(Player().GetBankNum(), kept);
    }
    Player().IncressScrollNum(2);
    Player().DecreaseScrollNum(3);
    EXPECT_EQ(Player().GetScrollNum(), 2);
    Single<TestConfig>()->active = true;
    Single<TestConfig>()->levelPlus = false;
    Player().IncreaseLevel();
    EXPECT_EQ(Player().GetLevel(), 1);
}

TEST_F(PlayerRecord, TheFirstStartOfADayIsTold) {
    Player().Save();
    const auto starts = [&](double later) {
        Restart();
        Clock::Advance(later);
        int told = 0;
        MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::RefreshAskCD, [&] { ++told; });
        Player().GetLevel();
        return told;
    };
    EXPECT_EQ(starts(0), 0);
    EXPECT_EQ(starts(86'400), 1);
}
