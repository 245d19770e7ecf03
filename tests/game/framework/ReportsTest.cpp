#include "engine/services/Analytics.h"
#include "engine/services/LocalAds.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/Services.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/ads/MediationAdsSdk.h"
#include "game/framework/analytics/PelornGAManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/persistence/config/ABTestConfig.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

struct Reports : FrameworkTest {
    Reports() {
        NewObject("Trackers")->Add("Trackers");
        NewObject("Session")->Add<PelornGAManager>();
        StartModules<AdsManager>();
        GameModule::Ads->AdsInit([] {});
        app.Run(1);
    }
    LocalAds& Service() { return Local<LocalAds>(app.services->ads); }
    MediationAdsSdk& Sdk() { return *GameModule::Ads->MainSDK().As<MediationAdsSdk>(); }

    /// Events with the names of their fields.
    static std::string Received(const std::unique_ptr<Analytics>& service) {
        std::string text;
        for (const auto& sent : Local<LocalAnalytics>(service).sent) {
            text += sent.event;
            for (const auto& [name, value] : sent.fields) text += " " + name;
            text += "; ";
        }
        return text;
    }
};

TEST_F(Reports, EachServiceHearsItsShareOfASession) {
    GameModule::Ads->ShowReward(AdsRewardType::Wheel, [] {}, false);
    app.Run(6);
    ProductAnalyticsTrack::IndependentEventRecord("Car1", "Part", "Done", 2.0f);
    (*PelornGAManager::Instance)->GameQuit();

    const Services& outside = *app.services;
    const std::pair<const std::unique_ptr<Analytics>*, const char*> table[] = {
        {&outside.attribution,
         "AdRevenue source revenue currency network unit placement; AdRevenuePaid; AdRevenuePaidSp; "
         "RewardedAdWatched; "},
        {&outside.appAnalytics,
         "ad_impression ad_platform ad_source ad_unit_name ad_format value currency; "
         "Ad_Impression_Revenue ad_platform ad_source ad_unit_name ad_format value currency; "},
        {&outside.productAnalytics, "Wi-Fi; TimeStamp value; ad action type sdk placement; Car1:Part:Done value; "},
        {&outside.socialNetwork, "AdImpression value currency; "},
        {&outside.sessionReports,
         "SetDefaultRegion; InitPelornSDK appIn AppId AppKey AppSecret; "
         "10001/101 game_id pack_name gaid device_category enter_id client_time; "
         "60001/601 game_id pack_name gaid device_category uin role_name role_id allonline_time client_time; "},
    };
    for (const auto& [service, expected] : table) EXPECT_EQ(Received(*service), expected);
    EXPECT_EQ(Local<LocalAnalytics>(outside.attribution).sent.front().Text("placement"), "Wheel");
    EXPECT_EQ(Local<LocalAnalytics>(outside.sessionReports).sent.back().Text("allonline_time"), "7");
}

TEST_F(Reports, SomeNewPlayersAreSparedInterstitialsForLonger) {
    auto& remote = Local<LocalRemoteValues>(app.services->remoteValues);
    remote.values = {{"START_LEVEL", "7"}};
    remote.updated();
    EXPECT_EQ(AdsInfoBase::Setting()->startLevel, 7);
    remote.values["NEWBIE_TYPE"] = "3";
    remote.updated();
    EXPECT_EQ(AdsInfoBase::Setting()->startLevel, 10);
}

TEST_F(Reports, TimeStampsCountFrom1970InEveryTimeZone) {
    EXPECT_EQ(PelornGAManager::DefaultTimeStamp(), 0);
    EXPECT_EQ(PelornGAManager::ConvertTimeStamp(Clock::ToLocal(Clock::FromUnix(86400)) + Clock::second / 2), 86400);
}

TEST_F(Reports, ItemsAreReportedByTheNamesOfTheirKindAndReason) {
    ProductAnalyticsTrack::ItemIncrease(GameItem::Item002, 3, Reason::DailyReward, "Monday");
    ProductAnalyticsTrack::ItemDecrease(GameItem::Item011, 1, "Lost", "Level_4");
    std::vector<std::string> flows;
    for (const auto& sent : Local<LocalAnalytics>(app.services->productAnalytics).sent)
        if (sent.event == "resource")
            flows.push_back(sent.Text("flow") + " " + sent.Text("currency") + " " + sent.Text("itemType"));
    EXPECT_THAT(flows, testing::ElementsAre("source Item002 DailyReward", "sink Item011 Lost"));
}

TEST_F(Reports, TheOtherFormatsShowWhenTheirRulesAllow) {
    const auto plays = [&](AdFormat format) {
        app.Run(0.5f);
        const bool playing = Service().Playing() && Service().Playing()->format == format;
        Service().Close();
        return playing;
    };
    Sdk().InitInter();
    Sdk().ShowInterstitial();
    EXPECT_FALSE(plays(AdFormat::Interstitial)) << "too early";
    Sdk().UpdateInterCd(1000);
    Sdk().IAPSetting(true);
    Sdk().ShowInterstitial();
    EXPECT_FALSE(plays(AdFormat::Interstitial)) << "the player holds a card";
    Sdk().IAPSetting(false);
    Sdk().ShowInterstitial();
    EXPECT_TRUE(plays(AdFormat::Interstitial));

    GameModule::Ads->ShowBanner(true);
    app.Run(0.5f);
    EXPECT_TRUE(Service().showsBanner);

    ABTestConfig::AppopenType = 1;
    Sdk().InitAppOpen();
    EXPECT_FALSE(plays(AdFormat::AppOpen)) << "not in the first two days";
    Clock::Advance(48 * 3600);
    Sdk().InitAppOpen();
    EXPECT_TRUE(plays(AdFormat::AppOpen));
}
