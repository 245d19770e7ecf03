#include <fstream>

#include "engine/render/FontAsset.h"
#include "engine/services/Analytics.h"
#include "engine/services/LocalAds.h"
#include "engine/services/Services.h"
#include "game/framework/ads/AdsInfoSetting.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/language/LanguageText.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/log/LogManager.h"
#include "game/framework/pool/ObjectPoolManager.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/framework/ui/common/UseTicketPanel.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/engine/storage/TemporaryFolder.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

using SceneLoaderTest = FrameworkTest;

TEST_F(SceneLoaderTest, AFailedLoadIsReportedAndMayBeTriedAgain) {
    UseTestData();
    StartModules<SceneLoader>();
    SceneLoader& loader = *GameModule::Scene.Get();
    std::string heard;
    loader.LoadSceneFailureEvent.Add([&](std::string name, std::string, std::any) { heard += "failed " + name + " "; });
    loader.UnloadSceneSuccessEvent.Add([&](std::string name, std::any) { heard += "gone " + name + " "; });
    for (int i = 0; i < 2; ++i) {
        loader.LoadScene("nowhere");
        app.Run(0.1f);
    }
    EXPECT_EQ(heard, "failed nowhere failed nowhere ");
    EXPECT_ANY_THROW(loader.UnloadScene("nowhere"));

    int loaded = 0;
    loader.LoadScene("empty", [&](Ref<Scene>) { ++loaded; });
    loader.LoadScene("empty", [&](Ref<Scene>) { ++loaded; });
    EXPECT_ANY_THROW(loader.UnloadScene("empty"));
    app.Run(0.1f);
    EXPECT_EQ(loaded, 1);
    EXPECT_TRUE(loader.SceneIsLoaded("empty"));
    EXPECT_ANY_THROW(loader.LoadScene("empty"));
    loader.UnloadScene("empty");
    app.Run(0.1f);
    loader.LoadScene("empty", [&](Ref<Scene>) { ++loaded; });
    app.Run(0.1f);
    EXPECT_EQ(loaded, 2);
}

TEST_F(SceneLoaderTest, ASuspendedLoadTellsItsProgressAndGoesOnWhenItMay) {
    UseTestData();
    StartModules<SceneLoader>();
    SceneLoader& loader = *GameModule::Scene.Get();
    std::vector<float> progress;
    int told = 0;
    loader.LoadSceneUpdateEvent.Add([&](std::string, float part, std::any) { progress.push_back(part); });
    loader.LoadSceneSuccessEvent.Add([&](std::string, Ref<Scene>, std::any data) { told = std::any_cast<int>(data); });
    loader.LoadScene("empty", LoadSceneMode::Additive, {}, true, 100, "", 7);
    app.Run(0.2f);
    EXPECT_TRUE(loader.SceneIsLoading("empty"));
    loader.UnSuspend("empty");
    app.Run(0.2f);
    EXPECT_EQ(told, 7);
    EXPECT_EQ(std::pair(progress.front(), progress.back()), std::pair(0.f, 1.f));
}

TEST_F(SceneLoaderTest, ASceneThatReplacesAllOthersIsNoneThatWasAdded) {
    UseTestData();
    StartModules<SceneLoader>();
    SceneLoader& loader = *GameModule::Scene.Get();
    loader.LoadScene("added");
    app.Run(0.1f);
    loader.LoadScene("empty", LoadSceneMode::Single);
    app.Run(0.1f);
    EXPECT_TRUE(app.world->FindScene("empty") && !app.world->FindScene("added"));
    EXPECT_ANY_THROW(loader.UnloadScene("empty"));
}

using ObjectPoolTest = FrameworkTest;

TEST_F(ObjectPoolTest, RowsAreUsedAgainAndNotHoarded) {
    StartModules<ObjectPoolManager>();
    ObjectPoolManager& pool = *GameModule::Pool.Get();
    std::vector<Ref<Object>> rows;
    for (int i = 0; i < 11; ++i) rows.push_back(pool.Get(PoolType::RewardPanelItem));
    const Ref<Object> list = NewObject("list");
    rows[0]->SetParent(list.Get());
    rows[0]->SetLocalScale(3);
    for (const Ref<Object>& row : rows) pool.Release(PoolType::RewardPanelItem, row);
    EXPECT_FALSE(rows[0]->IsActive());
    EXPECT_TRUE(rows[9]);
    EXPECT_FALSE(rows[10]) << "ten are kept";
    EXPECT_EQ(pool.Get(PoolType::RewardPanelItem), rows[0]);
    EXPECT_TRUE(rows[0]->IsActive());
    EXPECT_EQ(rows[0]->LocalScale(), Vec3(1));
}

TEST_F(ObjectPoolTest, APoolThatWasRemovedLeavesItsRowsAndTakesNoneBack) {
    StartModules<ObjectPoolManager>();
    ObjectPoolManager& pool = *GameModule::Pool.Get();
    const Ref<Object> list = NewObject("list"), idle = pool.Get(PoolType::RewardPanelItem);
    pool.Release(PoolType::RewardPanelItem, idle);
    const Ref<Object> made = pool.GetPool(PoolType::RewardPanelItem).CreateAsync(list);
    EXPECT_TRUE(made != idle && made->Parent() == list.Get());
    pool.RemovePool(PoolType::RewardPanelItem);
    pool.Release(PoolType::RewardPanelItem, made);
    EXPECT_TRUE(idle && !made);
}

using RedDotTest = FrameworkTest;

TEST_F(RedDotTest, InnerDotsCountWhatWaitsBelowThem) {
    StartModules<RedDotManager>();
    RedDotManager& dots = *GameModule::RedDot.Get();
    std::vector<int> shop;
    dots.SetRedDotNodeCallBack("Root/Shop", [&](const RedDotNode& node) { shop.push_back(node.rdCount); });
    dots.Set("Root/Shop/ShopIAATab/BoxCard", 1);
    dots.Set("Root/Shop/ShopIAATab/CoinCard", 2);
    dots.Set("Root/Shop/ShopIAATab/BoxCard", -4);
    EXPECT_THAT(shop, testing::ElementsAre(1, 3, 2));
    EXPECT_TRUE(problems.empty());
    dots.Set("Root/Shop", 5);
    dots.Set("Root/Nothing", 5);
    EXPECT_EQ(dots.GetRedDotCount("Root/Shop"), 2);
    EXPECT_EQ(problems.size(), 2u);
}

TEST_F(RedDotTest, ADotPulsesAlsoWhileItIsToldOfInEveryFrame) {
    const auto dot = NewObject("Button")->Add<RedDotItem>();
    dot->m_DotObj = NewObject("Dot", &dot->GetObject());
    float largest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        dot->SetDotState(true);
        app.Step();
        largest = std::max(largest, dot->m_DotObj->LocalScale().x);
    }
    EXPECT_GT(largest, 1.05f);
}

TEST(LogManager, BracesAreWrittenAsTheyStand) {
    Application application;
    static std::vector<std::string> lines;
    lines.clear();
    const auto before =
        std::exchange(LogManager::console, [](LogLevel, std::string_view line) { lines.emplace_back(line); });
    LogManager::Warning(LogTags::IO, "{\"a\":1}");
    LogManager::Warning(LogTags::IO, "{ broken {0}", 7);
    LogManager::Warning("Tag", "{0} of {1}", 1, "two");
    std::string longText;
    for (int i = 0; i < 6000; ++i) longText += "é";
    LogManager::Warning("", longText);
    LogManager::console = before;
    EXPECT_EQ(lines[0], "[ I/O ] {\"a\":1}");
    EXPECT_EQ(lines[1], "[ I/O ] { broken {0}");
    EXPECT_EQ(lines[2], "Tag 1 of two");
    EXPECT_EQ(lines[3], " " + longText.substr(0, 4999 * 2)) << "at most 5000 characters";
}

TEST(LogManager, ItsObjectIsMadeOnceAndOnlyWhileLoggingIsOn) {
    Application application;
    const auto objects = [] { return FindAll<Orvanta::GameEngine::Libs::Log::LogManagerDestroyer>().size(); };
    LogManager::Enabled() = false;
    LogManager::SetAutoSaveInterval(500);
    EXPECT_EQ(objects(), 0u);
    LogManager::Enabled() = true;
    LogManager::EnableNativeLogs();
    EXPECT_EQ(objects(), 1u);
    LogManager::SetAutoSaveInterval(500);
    EXPECT_EQ(objects(), 1u);
}

class AdsTest : public FrameworkTest {
protected:
    AdsTest() {
        StartModules<AdsManager, UIManager>();
        GameModule::Ads->AdsInit([] {});
    }
    bool IsReady() {
        return app.RunUntil([&] { return ads.IsReady(AdFormat::Rewarded); }, 100);
    }
    LocalAds& ads = Local<LocalAds>(app.services->ads);
    int paid = 0;
    void Watch(bool useTicket = true) {
        GameModule::Ads->ShowReward(AdsRewardType::Moves, [this] { ++paid; }, useTicket);
        app.Run(8);
    }
};

TEST_F(AdsTest, OnlyAWatchedVideoPays) {
    Watch();
    EXPECT_EQ(paid, 0) << "none is loaded yet";
    for (const auto& [viewer, total] : {std::pair{LocalAds::Viewer::Watches, 1},
                                        {LocalAds::Viewer::ClosesEarly, 1},
                                        {LocalAds::Viewer::SeesAnError, 1},
                                        {LocalAds::Viewer::Watches, 2}}) {
        ASSERT_TRUE(IsReady());
        ads.viewer = viewer;
        Watch();
        EXPECT_EQ(paid, total);
    }
}

TEST_F(AdsTest, TouchesGetThroughAfterAVideoWhoseBeginningWasNeverReported) {
    ASSERT_TRUE(IsReady());
    ads.viewer = LocalAds::Viewer::SeesNothing;
    Watch();
    EXPECT_TRUE(MaskPanel::IsShown());
    ads.happened(AdFormat::Rewarded, AdMoment::Closed);
    EXPECT_FALSE(MaskPanel::IsShown());
}

TEST_F(AdsTest, TheSettingCanBeReplacedAndComesBackFromItsFile) {
    const Ref<AdsInfoSetting> shipped = AdsInfoBase::Setting(), other = Make<AdsInfoSetting>();
    AdsInfoBase::SetSetting(other);
    EXPECT_EQ(AdsInfoBase::Setting(), other);
    AdsInfoBase::SetSetting(nullptr);
    EXPECT_EQ(AdsInfoBase::Setting(), shipped);
}

TEST_F(AdsTest, ATicketIsOfferedFirst) {
    PlayerInventory::instance()->AddTicketItem(1);
    ASSERT_TRUE(IsReady());
    Watch();
    GameModule::UI->GetPanel<UseTicketPanel>(UIType::UseTicketPanel)->yesButton->Click();
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(PlayerInventory::instance()->GetTicketItemCount(), 0);
    PlayerInventory::instance()->AddTicketItem(1);
    app.Run(1);
    Watch();
    GameModule::UI->GetPanel<UseTicketPanel>(UIType::UseTicketPanel)->noButton->Click();
    EXPECT_EQ(paid, 1);
    app.Run(8);
    EXPECT_EQ(paid, 2) << "whoever declines watches the video";
    EXPECT_EQ(PlayerInventory::instance()->GetTicketItemCount(), 1);
}

TEST_F(AdsTest, ARewardMayAskForTheNextVideo) {
    PlayerInventory::instance()->AddTicketItem(2);
    ASSERT_TRUE(IsReady());
    const std::string said = "a text that is too long to lie in the reward itself";
    std::string heard;
    GameModule::Ads->ShowReward(AdsRewardType::Moves, [&heard, said] {
        GameModule::Ads->ShowReward(AdsRewardType::Moves, [] {});
        heard = said;
    });
    app.Run(1);
    GameModule::UI->GetPanel<UseTicketPanel>(UIType::UseTicketPanel)->yesButton->Click();
    EXPECT_EQ(heard, said);
}

TEST_F(AdsTest, FailedLoadsAreTriedAgainEverLater) {
    app.Run(6);
    ads.loadsToFail = 3;
    ads.viewer = LocalAds::Viewer::ClosesEarly;
    GameModule::Ads->ShowReward(AdsRewardType::Moves, [] {});
    app.Run(2 + 4 + 8 - 1);
    EXPECT_FALSE(ads.IsReady(AdFormat::Rewarded));
    app.Run(3);
    EXPECT_TRUE(ads.IsReady(AdFormat::Rewarded));
}

using LanguageTest = FrameworkTest;

TEST_F(LanguageTest, ALabelTakesTheTextAndSizeOfItsKey) {
    StartModules<DataTableManager, LocalizationManager>();
    GameModule::Localization->LocalizationInit();
    const auto object =
        app.world->BuildLayout(*Layout::Parse("Go\n  .Label\n  .LanguageText Key=Play", "test"), nullptr);
    app.Step();
    const Ref<Label> label = object->Get<Label>();
    EXPECT_EQ(label->text, "Play");
    EXPECT_EQ(label->fontSize, 56);
    GameModule::Localization->ChangeLanguage(LanguageType::German);
    EXPECT_EQ(label->text, "Spielen");
    EXPECT_EQ(object->Get<LanguageText>()->GetText("Continue"), "Weiter");
    GameModule::Localization->ChangeLanguage(LanguageType::French);
    EXPECT_EQ(label->text, "Continuer");
    EXPECT_EQ(label->fontSize, 44);
}

TEST_F(LanguageTest, APictureStaysWhereTheTableNamesNone) {
    StartModules<DataTableManager, LocalizationManager>();
    const auto object = app.world->BuildLayout(
        *Layout::Parse("Go\n  .Image sprite=ui/coin\n  .LanguageImage Key=Play", "test"), nullptr);
    app.Step();
    GameModule::Localization->ChangeLanguage(LanguageType::German);
    EXPECT_EQ(object->Get<Image>()->sprite, Assets::Get<Sprite>("ui/coin"));
    EXPECT_EQ(GameModule::Localization->GetFontSize("no such key"), 30);
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(LanguageTest, ALanguageMayHaveAFontAndAPictureOfItsOwn) {
    const TemporaryFolder data;
    std::filesystem::create_directories(data.path / "AutoGeneratedData");
    const auto text = [](std::string words) { return char(words.size()) + words; };
    std::ofstream(data.path / "AutoGeneratedData/tblanguage")  // one row in one language
        << '\1' << text("Logo") << '\1' << text("Polish") << text("") << text("fonts/DejaVuSans.ttf")
        << std::string(sizeof(float), '\0') << text("ui/coin");
    Assets::AddFolder(data.path);
    StartModules<DataTableManager, LocalizationManager>();
    LocalizationManager& language = *GameModule::Localization.Get();
    const auto object =
        app.world->BuildLayout(*Layout::Parse("Go\n  .Image\n  .LanguageImage Key=Logo", "test"), nullptr);
    app.Step();
    EXPECT_FALSE(language.GetFont("Logo"));
    language.ChangeLanguage(LanguageType::Polish);
    EXPECT_TRUE(language.GetFont("Logo"));
    EXPECT_EQ(object->Get<Image>()->sprite, Assets::Get<Sprite>("ui/coin"));
}

TEST_F(LanguageTest, ATextWithoutTranslationIsShownInEnglish) {
    const TemporaryFolder data;
    std::filesystem::create_directories(data.path / "AutoGeneratedData");
    const auto text = [](std::string words) { return char(words.size()) + words; };
    const auto unit = [&](std::string language, std::string words) {
        return text(std::move(language)) + text(std::move(words)) + text("") + std::string(sizeof(float), '\0') +
               text("");
    };
    std::ofstream(data.path / "AutoGeneratedData/tblanguage")  // one row in two languages, one of them empty
        << '\1' << text("New") << '\2' << unit("English", "Just in") << unit("Polish", "");
    Assets::AddFolder(data.path);
    StartModules<DataTableManager, LocalizationManager>();
    for (const LanguageType language : {LanguageType::English, LanguageType::Polish, LanguageType::Turkish}) {
        GameModule::Localization->ChangeLanguage(language);
        EXPECT_EQ(GameModule::Localization->GetTextContent("New"), "Just in") << NameOf(language);
    }
}

TEST_F(LanguageTest, TextsAreToldBeforePicturesAndNobodyWhoHasLeft) {
    struct Shown : Component {
        std::string told;
        void Text() { told += "text "; }
        void Picture() { told += "picture "; }
    };
    StartModules<DataTableManager, LocalizationManager>();
    LocalizationManager& language = *GameModule::Localization.Get();
    const Ref<Shown> shown = NewObject("Shown")->Add<Shown>();
    for (int i = 0; i < 2; ++i) language.AddImageUpdateListener({shown.Get(), &Shown::Picture});
    language.AddTextUpdateListener({shown.Get(), &Shown::Text});
    language.ChangeLanguage(LanguageType::Polish);
    EXPECT_EQ(std::exchange(shown->told, ""), "text picture picture ");
    language.RemoveImageUpdateListener({shown.Get(), &Shown::Picture});
    language.RemoveTextUpdateListener({shown.Get(), &Shown::Text});
    language.ChangeLanguage(LanguageType::French);
    EXPECT_EQ(shown->told, "picture ");
}

TEST_F(LanguageTest, TextsFollowTheChosenLanguageAndUnknownKeysShowThemselves) {
    StartModules<DataTableManager, LocalizationManager>();
    LocalizationManager& language = *GameModule::Localization.Get();
    language.LocalizationInit();
    EXPECT_EQ(QzPlayerSettings::instance()->model.language, "English");
    int changes = 0;
    language.AddTextUpdateListener([&] { ++changes; });
    language.ChangeLanguage(LanguageType::English);
    language.ChangeLanguage(LanguageType::German);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(language.GetTextContent("Settings"), "Einstellungen");
    EXPECT_EQ(language.GetTextContent("no such key"), "no such key");
    language.LocalizationInit();
    EXPECT_EQ(language.LanguageType(), LanguageType::German);
}

}  // namespace
