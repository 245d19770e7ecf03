#include <gmock/gmock.h>

#include "engine/services/Device.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/store/legacy/QzInAppPurchase.h"
#include "game/store/legacy/server/QzFetchTextureIncremental.h"
#include "game/store/legacy/server/QzMessageConfig.h"
#include "game/store/legacy/server/QzServerConstants.h"
#include "tests/engine/services/LoopbackServer.h"
#include "tests/game/store/StoreFixture.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

struct WithServer : StoreFixture {
    LoopbackServer server;
    std::string log;
    const decltype(Log::listener) formerListener = Log::listener;

    WithServer() {
        game->services->http = std::make_unique<CurlHttp>();
        Log::listener = [this](LogLevel level, std::string_view line) {
            (log += line) += '\n';
            return formerListener && formerListener(level, line);
        };
    }
    ~WithServer() override { Log::listener = formerListener; }

    bool Until(const std::function<bool()>& condition) {
        return server.ServeUntil([&] {
            game->Step();
            return condition();
        });
    }
};

struct OrderReports : WithServer {
    static constexpr const char* path = "/api/zr/version/manager/client/reportOrder";
    OrderReports() {
        ConfigAsset<OrderServer>("OrderServer")->address = server.Url();
        errors.Allow("请求");
    }

    bool Logs(const char* words) {
        return Until([&] { return log.find(words) != std::string::npos; });
    }
};

TEST_F(OrderReports, NameTheOrderAsFarAsItsReceiptDoes) {
    constexpr struct {
        const char *receipt, *end;
    } cases[] = {
        {R"({"Store":"GooglePlay","Payload":"{\"json\":\"{\\\"orderId\\\":\\\"GPA.7\\\"}\"}"})",
         R"("payChannel":"GooglePlay","orderNo":"GPA.7","payMoney":2.99})"},
        {R"({"Store":"GooglePlay","Payload":"{\"json\":\"{}\"}"})",
         R"("payChannel":"GooglePlay","orderNo":null,"payMoney":2.99})"},
        {"", R"("payChannel":"","orderNo":"","payMoney":2.99})"},
        {"{}", R"("payChannel":null,"orderNo":"","payMoney":2.99})"},
    };
    server.On(path, {.body = R"({"success": true})"});
    const Device& device = *game->services->device;
    for (const auto& [receipt, end] : cases) {
        server.requests.clear();
        IAPOrderReporter().SendOrderReport(OrderData::Of("pigbank_2.99", receipt, 2.99f));
        ASSERT_TRUE(Until([&] { return !server.requests.empty(); }));
        std::string body = server.requests[0].body;
        std::erase_if(body, [](char c) { return c == ' ' || c == '\n'; });
        EXPECT_EQ(server.requests[0].contentType, "application/json");
        EXPECT_EQ(body, fmt::format(R"({{"uid":"{}","gameName":"{}","goodsName":"pigbank_2.99",{})", device.Id(),
                                    device.Package(), end));
    }
    EXPECT_THAT(log, Not(HasSubstr(device.Id())));
    EXPECT_THAT(log, Not(HasSubstr("GPA.7")));
}

TEST_F(OrderReports, EveryAnswerEndsInTheLogAndNoGrantWaitsForIt) {
    const struct {
        LoopbackServer::Answer answer;
        const char* line;
    } cases[] = {{{.body = R"({"success": true, "object": true})"}, "提交成功，状态码: True"},
                 {{.body = R"({"success": false})"}, "提交失败，错误码: False"},
                 {{.body = "{}"}, "提交失败"},
                 {{.body = "<html>"}, "请求异常"},
                 {{.status = 500}, "请求失败"}};
    int64_t coins = 0;
    for (auto [answer, line] : cases) {
        answer.isHeld = true;
        server.On(path, answer);
        log.clear();
        IAPManager::instance()->BuyProduct("coins_1000_1.99");
        ASSERT_TRUE(Until([&] { return server.Held() == 1; }));
        EXPECT_EQ(Coins(), coins += 1000);
        server.Release();
        EXPECT_TRUE(Logs(line)) << log;
    }
    server.Close();
    log.clear();
    IAPManager::instance()->BuyProduct("coins_1000_1.99");
    EXPECT_TRUE(Logs("请求失败"));
    EXPECT_EQ(Coins(), coins + 1000);
}

struct FetchedTextures : WithServer {
    using Fetcher = QzFetchTextureIncremental;
    const std::string picture = {
        "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x01\0\0\0\x01\x08\x06\0\0\0\x1f\x15\xc4\x89"
        "\0\0\0\rIDATx\xda\x63\xfc\xcf\xc0\x50\x0f\0\x04\x85\x01\x80\x84\xa9\x8c\x21"
        "\0\0\0\0IEND\xae\x42\x60\x82",
        70};
    std::vector<std::string> answers;  // the list's name, then + for a picture and - for none; a dot ends the list

    int Fetch(const std::string& name, const std::vector<std::string>& paths) {
        std::vector<Fetcher::TextureRequest> list;
        for (const std::string& path : paths) list.push_back({int(list.size()), server.Url(path)});
        return Fetcher::instance()->GetTicketForFetchTexturesQueue(list, [this, name](const auto& results, bool last) {
            std::string answer = name;
            for (const Fetcher::TextureResult& result : results) answer += result.texture ? '+' : '-';
            answers.push_back(answer + (last ? "." : ""));
        });
    }
    bool Answered(size_t count) {
        return Until([&] { return answers.size() >= count; });
    }
};

TEST_F(FetchedTextures, ComeFourAtATimeAndListAfterList) {
    std::vector<std::string> paths;
    for (int i = 0; i < 10; ++i)
        server.On(paths.emplace_back(fmt::format("/{}", i)), {.body = picture, .isHeld = i < 5});
    server.On("/text", {.body = "no picture"});
    server.On("/cut", {.body = picture, .isCut = true});
    Fetch("a", paths);
    const int stopped = Fetch("b", {"/never"});
    Fetch("c", {"/unknown", "/text", "/cut"});
    Fetcher::instance()->StopRequest(stopped);
    ASSERT_TRUE(Until([&] { return server.Held() == 4; }));
    EXPECT_EQ(server.requests.size(), 4u);
    ASSERT_TRUE(Until([&] {
        server.Release();
        return answers.size() == 4;
    }));
    EXPECT_THAT(answers, ElementsAre("a++++", "a++++", "a++.", "c---."));
    EXPECT_EQ(server.Hits("/never"), 0);
}

TEST_F(FetchedTextures, AreKeptForSixHours) {
    server.On("/a", {.body = picture});
    for (const auto& [hoursLater, hits] : {std::pair(0, 1), {5, 1}, {2, 2}}) {
        Clock::Advance(hoursLater * 3600);
        Fetch("", {"/a"});
        ASSERT_TRUE(Answered(answers.size() + 1));
        EXPECT_EQ(answers.back(), "+.");
        EXPECT_EQ(server.Hits("/a"), hits);
    }
}

using OlderBridges = WithServer;

TEST_F(OlderBridges, WithNobodyBehindThemOnlyLogWhatTheyAreGiven) {
    const auto bridge = QzInAppPurchase::instance();
    bridge->updateProductList(std::vector<std::string>{"coins", "stars"}, std::vector<std::string>{"no_ads"});
    EXPECT_THAT(log, HasSubstr("CONSUMABLE: coins,stars\nNON CONSUMABLE: no_ads\n"));
    EXPECT_EQ(bridge->GetPriceCurrencyCode("coins") + bridge->GetPriceAmountMicros("coins"), "");

    for (const bool isDebug : {false, true}) {
        const bool usual = std::exchange(ConfigBase::instance()->isDebug, isDebug);
        QzServerMessageHandlerBase().Execute(nullptr);
        ConfigBase::instance()->isDebug = usual;
        EXPECT_EQ(log.find("Default message") != log.npos, isDebug);
    }
}

struct ServerSettings : GameFixture {};

TEST_F(ServerSettings, ShipWithoutAddressOrKeysAndTakeThoseFromOutside) {
    EXPECT_EQ(QzServerConstants::instance()->urlBase + QzServerConstants::instance()->serverKey, "");
    setenv("WRENCHVALE_SERVER_KEY", "from outside", 1);
    EXPECT_EQ(QzServerConstants::instance()->serverKey, "from outside");
    unsetenv("WRENCHVALE_SERVER_KEY");

    EXPECT_EQ(QzMessageConfig::instance()->GetGiftForType(FbObjectType::CoinGift)->objectId, "tip_jar");
    EXPECT_FALSE(QzMessageConfig::instance()->GetGiftForType(FbObjectType::CinemaTrip));
    EXPECT_TRUE(QzMessageHandlerConfig::instance()->GetHandlers().empty());
}

}  // namespace
