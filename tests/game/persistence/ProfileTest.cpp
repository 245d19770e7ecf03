#include "engine/services/LocalDevice.h"
#include "engine/storage/Encoding.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/config/Optimize.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/records/CloudSyncData.h"
#include "game/persistence/records/ProtoIO.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

using namespace ProtoModels;

struct Profile : GameFixture {
    static QzPlayerSettings& Player() { return *QzPlayerSettings::instance(); }
};

TEST_F(Profile, HoldersReadTheirFilesAgainWhenAConflictWasResolved) {
    EXPECT_EQ(Player().GetName(), "You");
    PlayerInventory& inventory = *PlayerInventory::instance();
    ProtoIO::SaveToFile("player.bytes", PlayerModel{.name = "Ada", .version = 7, .sfxVolume = 12});
    ProtoIO::SaveToFile("playerInventory.bytes", OwnedItemsDAO{{}, {{.name = "Ticket", .count = 2}}});
    FileIOChanges::instance()->OnMessage("Hello");
    EXPECT_EQ(Player().GetName(), "You");
    FileIOChanges::instance()->OnMessage("MessageConflictResolved");
    EXPECT_EQ(Player().GetName(), "Ada");
    EXPECT_EQ(Player().model.ambientVolume, 12) << "an old profile takes it from its effects";
    EXPECT_EQ(inventory.GetTicketItemCount(), 2);
    EXPECT_THAT(inventory.owned.ownedItems.ToString(), testing::HasSubstr(R"("name":"Ticket")"));
}

TEST_F(Profile, OneFromASnapshotIsLookedIntoButNeverSaved) {
    Player().SetName("Here");
    const CloudSyncData snapshot{{{.key = "player.bytes", .data = ToBase64(Encode(PlayerModel{.name = "There"}))},
                                  {.key = "st.bytes", .data = ToBase64(Encode(Match3Stages{.passedStages = 9}))}}};
    EXPECT_EQ(Match3StagesDB::instance()->ModelFromData(&snapshot).passedStages, 9);
    EXPECT_EQ(Player().CreateFromData(nullptr)->GetName(), "Here");
    const auto other = Player().CreateFromData(&snapshot);
    EXPECT_EQ(other->GetName(), "There");
    other->SetCanCloudSync(true);
    Restart();
    EXPECT_EQ(Player().GetName(), "Here");
    EXPECT_FALSE(Player().canCloudSync());
}

TEST_F(Profile, PurchasesAreKeptInTheirOrder) {
    for (const char* product : {"coins", "pass"}) Player().AddPurchase({.productId = product});
    Restart();
    ASSERT_EQ(Player().GetPurchases().size(), 2u);
    EXPECT_EQ(Player().GetPurchases().back().productId, "pass");
}

TEST_F(Profile, TheStoreKeepsBytesAndTextsAlsoAsFiles) {
    QzFileIO& store = *QzFileIO::instance();
    store.Write("ghost.bytes", "\x01\xFF");
    game->Step();
    game->storage->preferences.Clear();
    EXPECT_TRUE(std::filesystem::equivalent(QzFileIOVantro::FullPath("ghost.bytes"),
                                            QzFileIOVantro::GetInternalPath() + "/ghost.bytes"));
    EXPECT_EQ(store.FileReadStream("ghost.bytes")->get(), 1);
    EXPECT_FALSE(store.FileReadStream("nothing.bytes"));
    store.WriteText("note.txt", "as it is");
    EXPECT_EQ(game->storage->preferences.GetString("note.txt"), "as it is");
    game->Step();
    game->storage->preferences.Clear();
    EXPECT_EQ(store.ReadText("note.txt"), "as it is");

    QzFileIO nowhere;
    nowhere.WriteText("note.txt", "lost");
    EXPECT_FALSE(nowhere.ReadText("note.txt"));
    EXPECT_TRUE(ProtoIO::SaveToFile("st.bytes", nowhere, Match3Stages{.passedStages = 3}));
    EXPECT_FALSE(ProtoIO::LoadFromFile<Match3Stages>("st.bytes", nowhere));
}

TEST_F(Profile, WhatAnEarlierVersionLeftUnreadableIsClearedAndCompensated) {
    const Ref<Object> boot = NewObject("Boot");
    const Ref<SaveManager> settings = boot->Add<SaveManager>();
    settings->SetBool("init", true);
    settings->SetInt("Leftover", 1);
    GameModelManager::GetGameModel().saveFixModel = std::make_shared<SaveFixModel>();
    settings->Init([] {});
    EXPECT_TRUE(settings->GetBool("NeedCompensation"));
    EXPECT_FALSE(settings->HasSave("Leftover") || settings->HasSave("init") ||
                 GameModelManager::GetGameModel().saveFixModel);
}

using GeneralSettings = GameFixture;

TEST_F(GeneralSettings, DebuggingNeedsASecondSwitchOnAPlayersDevice) {
    ConfigBase& config = *ConfigBase::instance();
    config.isDebug = config.QzOfficialUserEnabled_ = true;
    config.matchServerApp = "vale";
    EXPECT_EQ(config.GetMatchServerAppName(), "valetesting");
    EXPECT_TRUE(config.QzOfficialUserEnabled());

    struct Phone : LocalDevice {
        using LocalDevice::LocalDevice;
        DeviceKind Kind() const override { return DeviceKind::Phone; }
    };
    game->services->device = std::make_unique<Phone>(false);
    EXPECT_EQ(config.GetMatchServerAppName(), "vale");
    EXPECT_FALSE(config.QzOfficialUserEnabled());
    config.isDebugOnDevice = true;
    EXPECT_TRUE(config.debug());
}

TEST_F(GeneralSettings, WhatIsLeftEmptyFallsBack) {
    ConfigBase config;
    config.appName = "Vale";
    EXPECT_EQ(config.printAppName(), "Vale");
    EXPECT_TRUE(config.IsSyncEnabledInCurrentScene() && !config.shouldShowAmazonAds());

    config.appNameOverrideForPrint = "The Vale";
    config.rateProvider = "Store";
    config.amazonAppKey = "key";
    config.menuSceneName = "empty";
    EXPECT_EQ(config.printAppName(), "The Vale");
    EXPECT_EQ(config.platformRateProvider(), "Store");
    EXPECT_TRUE(config.shouldShowAmazonAds() && !config.IsSyncEnabledInCurrentScene());
    Assets::AddFolder(SOURCE_FOLDER "/tests/data");
    World::Current().LoadScene("empty");
    EXPECT_TRUE(game->RunUntil([&] { return config.IsSyncEnabledInCurrentScene(); }));
    World::Current().LoadScene("added");
    EXPECT_TRUE(game->RunUntil([] { return bool(World::Current().FindScene("added")); }));
    EXPECT_TRUE(config.IsSyncEnabledInCurrentScene()) << "what is added does not take its place";
    config.menuSceneName = "added";
    EXPECT_FALSE(config.IsSyncEnabledInCurrentScene());
}

TEST_F(GeneralSettings, APlayersNameCannotAddToAnAddress) {
    ConfigBase& config = *ConfigBase::instance();
    config.suggestionUrl = "idea";
    config.bugReportUrl = "bug";
    EXPECT_EQ(config.GetSuggestionUrl("A&b=c", "Wrench vale", ""), "idea?player_name=A%26b%3Dc&game=Wrench%20vale");
    EXPECT_EQ(config.GetBugReportUrl("A", "W", "7/8"), "bug?player_name=A&game=W&player_id=7%2F8");
}

TEST_F(GeneralSettings, AnExperimentShowsAndHidesObjects) {
    auto& definition = QzOptimize::ExperimentDefinitionAssetStore::instance()->experimentsDefinition;
    definition.defaultProperties.properties = {{.name = "Banner", .boolVal = false},
                                               {.name = "StagesDBName", .strVal = "Short"}};
    definition.experiments = {{.name = "Over", .isArchived = true}, {.name = "Without variations"}};
    World::Current().BuildLayout(*Layout::Parse(R"(Screen
  .TestObjectActivator propertyName=Banner defaultValue objectsToEnable=["Banner"]
  Banner
)",
                                                "test"),
                                 nullptr);
    EXPECT_FALSE(FindObject("Banner", true)->IsActive());
    EXPECT_EQ(QzTest::stagesDBName(), "Short");
    EXPECT_THAT(QzAB::GetActiveExperiments(), testing::ElementsAre(&definition.experiments.back()));
}
