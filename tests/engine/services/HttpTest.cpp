#include "engine/services/Http.h"

#include "tests/engine/services/LoopbackServer.h"

using namespace engine;

namespace {

struct HttpTest : testing::Test {
    LoopbackServer server;
    CurlHttp http;
    std::optional<HttpAnswer> answer;

    auto Keep() {
        answer.reset();
        return [this](HttpAnswer given) { answer = std::move(given); };
    }
    void RunUntil(const std::function<bool()>& condition) {
        ASSERT_TRUE(server.ServeUntil([&] {
            http.Update(0.01f);
            return condition();
        }));
    }
    HttpAnswer Await() {
        RunUntil([&] { return answer.has_value(); });
        return answer.value();
    }
};

TEST_F(HttpTest, PostsAndReportsWhatCameBack) {
    server.On("/order", {.body = "done"});
    http.Post(server.Url("/order"), "application/json", "{}", Keep());
    EXPECT_EQ(Await().body, "done");
    ASSERT_EQ(server.requests.size(), 1u);
    EXPECT_EQ(server.requests[0].method, "POST");
    EXPECT_EQ(server.requests[0].contentType, "application/json");
    EXPECT_EQ(server.requests[0].body, "{}");
    server.Close();
    http.Post(server.Url("/order"), "application/json", "{}", Keep());
    EXPECT_FALSE(Await().Success());
}

TEST_F(HttpTest, GetsWithinItsLimits) {
    server.On("/file", {.body = "content"});
    const std::pair<LoopbackServer::Answer, const char*> cases[] = {
        {{.status = 302, .location = "/file"}, ""},
        {{.status = 302, .location = "http://192.0.2.1/file"}, "not https"},
        {{.status = 302, .location = "file:///etc/hostname"}, "not https"},
        {{.status = 302, .location = "/asked"}, "HTTP status 302"},
        {{.status = 500}, "HTTP status 500"},
        {{.body = std::string(101, 'x')}, "too long"},
        {{.body = "content", .isCut = true}, "partial"},
    };
    for (const auto& [served, error] : cases) {
        server.On("/asked", served);
        http.Get(server.Url("/asked"), {.bytes = 100}, Keep());
        const HttpAnswer got = Await();
        EXPECT_THAT(got.error, testing::HasSubstr(error));
        EXPECT_EQ(got.Success() && got.body == "content", !*error) << error;
    }
}

TEST_F(HttpTest, WhatIsCancelledIsNeverAnswered) {
    server.On("/slow", {.isHeld = true});
    const Http::Ticket slow = http.Get(server.Url("/slow"), {}, [](HttpAnswer) { ADD_FAILURE(); });
    RunUntil([&] { return server.Held() == 1; });
    http.Cancel(slow);
    server.Release();
    http.Get(server.Url("/other"), {}, Keep());
    EXPECT_EQ(Await().status, 404);
}

TEST(HttpAddresses, AreSecureOrOnThisComputer) {
    for (const char* good : {"https://cars.example/a", "http://127.0.0.1:80/a", "http://[::1]/a"})
        EXPECT_TRUE(Http::IsAllowed(good)) << good;
    for (const char* bad : {"", "cars.example", "http://cars.example", "http://127.0.0.1@cars.example/",
                            "http://127.0.0.1.cars.example/", "ftp://127.0.0.1/"})
        EXPECT_FALSE(Http::IsAllowed(bad)) << bad;
    EXPECT_EQ(Http::ForLog("https://me:secret@cars.example/a@2.png?token=1"), "https://cars.example/a@2.png");
}

}  // namespace
