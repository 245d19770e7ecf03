#include "engine/services/Services.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/services/LocalAds.h"
#include "engine/services/LocalCloud.h"
#include "engine/services/LocalStore.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/SignIn.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "tests/engine/storage/TemporaryFolder.h"

using namespace engine;

namespace {

struct ServicesTest : testing::Test {
    TemporaryFolder folder;
    int64_t now = 0;
    Services services = Start("device");

    Services Start(const std::string& device) {
        return MakeLocalServices(
            {folder.path / device, folder.path / "cloud", folder.path / "remote", [this] { return now; }});
    }
    void Pass(float seconds) {
        for (float step = 0.1f; seconds > 0; seconds -= step) services.Update(step);
    }
};

struct Buyer : StoreListener {
    std::string log;
    bool finishes = true;
    void OnInitialized() override { log += "ready "; }
    void OnInitializeFailed() override { log += "unreachable "; }
    bool ProcessPurchase(const Purchase& purchase) override {
        log += (purchase.deferred ? "deferred:" : "bought:") + purchase.product.id + " ";
        return finishes;
    }
    void OnPurchaseFailed(const Product&, PurchaseFailure failure) override {
        log += failure == PurchaseFailure::Canceled   ? "canceled "
               : failure == PurchaseFailure::NoAnswer ? "silence "
                                                      : "failed ";
    }
};

const std::vector<Product> kProducts = {{"coins_0.99", ProductType::Consumable},
                                        {"no_ads_4.99", ProductType::NonConsumable}};

}  // namespace

TEST_F(ServicesTest, AVideoTellsItsMomentsInOrder) {
    using Viewer = LocalAds::Viewer;
    const std::pair<Viewer, std::string> cases[] = {{Viewer::Watches, "loaded displayed earned closed "},
                                                    {Viewer::ClosesEarly, "loaded displayed closed "},
                                                    {Viewer::SeesAnError, "loaded displayFailed "},
                                                    {Viewer::SeesNothing, "loaded displayFailed "}};
    for (const auto& [viewer, expected] : cases) {
        services = Start("device");
        Local<LocalAds>(services.ads).viewer = viewer;
        std::string log;
        services.ads->happened.Add(this, [&](AdFormat, AdMoment moment) {
            const char* names[] = {"loaded", "loadFailed", "displayed", "displayFailed", "clicked", "earned", "closed"};
            log += std::string(names[static_cast<int>(moment)]) + " ";
        });
        services.ads->Load(AdFormat::Rewarded, "unit");
        EXPECT_FALSE(services.ads->IsReady(AdFormat::Rewarded)) << "nothing answers within the frame of the question";
        Pass(1);
        services.ads->Show(AdFormat::Rewarded);
        Pass(60);
        EXPECT_EQ(log, expected);
    }
}

TEST_F(ServicesTest, AVideoThatNeverShowsHasFailedAlsoWhenTheNextIsLoadedMeanwhile) {
    Local<LocalAds>(services.ads).viewer = LocalAds::Viewer::SeesNothing;
    services.ads->Load(AdFormat::Rewarded, "unit");
    Pass(1);
    int failures = 0;
    services.ads->happened.Add(this, [&](AdFormat, AdMoment moment) { failures += moment == AdMoment::DisplayFailed; });
    services.ads->Load(AdFormat::Rewarded, "unit");
    services.ads->Show(AdFormat::Rewarded);
    Pass(60);
    EXPECT_EQ(failures, 1);
}

TEST_F(ServicesTest, SilenceIsAFailure) {
    std::string log;
    Buyer buyer;
    Local<LocalAds>(services.ads).answers = false;
    Local<LocalStore>(services.store).answers = false;
    Local<LocalSignIn>(services.google).answers = false;
    Local<LocalCloud>(services.cloud).answers = false;
    services.ads->initialized.Add(this, [&](bool success) { log += success ? "ads! " : "ads "; });
    services.ads->Initialize("key", {});
    services.store->Initialize("production", kProducts, &buyer);
    services.google->Resume(
        [&](const SignInResult& result) { log += result.outcome == SignInResult::Failed ? "google " : "!"; });
    services.cloud->Get(
        "a", 10, [&](const CloudObject& object) { log += object.status == CloudObject::Failed ? "cloud " : "!"; });
    Pass(100);
    EXPECT_EQ(log, "ads google cloud ");
    EXPECT_EQ(buyer.log, "unreachable ");
}

TEST_F(ServicesTest, AnAnswerThatFailsStopsNobodyElse) {
    bool isNextAnswered = false;
    services.cloud->Get("a", 10, [](const CloudObject&) { throw std::runtime_error("no good"); });
    services.cloud->Get("..", 10, [](const CloudObject&) {});
    services.cloud->Get("b", 10, [&](const CloudObject&) { isNextAnswered = true; });
    Pass(1);
    EXPECT_TRUE(isNextAnswered);
}

TEST_F(ServicesTest, TheStoreRemembersWhatWasPaid) {
    Buyer buyer;
    const auto restart = [&] {
        services = Start("device");
        services.store->Initialize("production", kProducts, &buyer);
        Pass(1);
        return std::exchange(buyer.log, "");
    };
    const auto buy = [&](std::string_view product, LocalStore::Buyer how) {
        Local<LocalStore>(services.store).buyer = how;
        services.store->Buy(product);
        Pass(301);
        return std::exchange(buyer.log, "");
    };
    using Player = LocalStore::Buyer;
    EXPECT_EQ(restart(), "ready ");
    EXPECT_EQ(buy("coins_0.99", Player::Confirms), "bought:coins_0.99 ");
    EXPECT_EQ(buy("coins_0.99", Player::Cancels), "canceled ");
    EXPECT_EQ(buy("coins_0.99", Player::WalksAway), "silence ");
    EXPECT_EQ(buy("unknown", Player::Confirms), "");
    EXPECT_EQ(buy("no_ads_4.99", Player::PaysLater), "deferred:no_ads_4.99 ");
    EXPECT_FALSE(services.store->Owns("no_ads_4.99"));
    Local<LocalStore>(services.store).SettleDeferred(true);
    EXPECT_EQ(std::exchange(buyer.log, ""), "bought:no_ads_4.99 ");
    EXPECT_EQ(buy("no_ads_4.99", Player::Confirms), "failed ");

    buyer.finishes = false;
    buy("coins_0.99", Player::Confirms);
    buyer.finishes = true;
    EXPECT_EQ(restart(), "ready bought:coins_0.99 ") << "an unfinished purchase comes again";
    EXPECT_EQ(restart(), "ready ");
    EXPECT_TRUE(services.store->Owns("no_ads_4.99"));
}

TEST_F(ServicesTest, AStoreThatIsAskedAgainHasItsFullTimeToAnswer) {
    Buyer buyer;
    services.store->Initialize("production", kProducts, &buyer);
    Pass(19.7f);
    services.store->Initialize("production", kProducts, &buyer);
    Pass(1);
    EXPECT_EQ(std::exchange(buyer.log, ""), "ready ready ");

    Local<LocalStore>(services.store).answerSeconds = 25;
    services.store->Initialize("production", kProducts, &buyer);
    Pass(60);
    EXPECT_EQ(buyer.log, "unreachable ready ") << "a late answer counts";
}

TEST_F(ServicesTest, AStoreThatSaysNoIsHeardOnce) {
    struct ClosedStore : LocalStore {
        using LocalStore::LocalStore;
        void StartInitializing(std::string_view) override {
            After(1, [this] { ReportInitialized(false); });
        }
    } store(Files(folder.path), [] { return 0; });
    Buyer buyer;
    store.Initialize("production", kProducts, &buyer);
    for (int i = 0; i < 60; ++i) store.Update(1);
    EXPECT_EQ(buyer.log, "unreachable ");
}

TEST_F(ServicesTest, TwoDevicesMeetInTheCloud) {
    Services other = Start("other device");
    std::string user, found;
    const auto logIn = [&](Services& device) {
        device.google->Ask("", [&](const SignInResult& result) {
            device.cloud->LogIn("google", result.token, "", [&](const std::string& id) { user = id; });
        });
        for (int i = 0; i < 100; ++i) device.Update(0.1f);
        return std::exchange(user, "");
    };
    const std::string id = logIn(services);
    EXPECT_FALSE(id.empty());
    EXPECT_EQ(logIn(other), id);
    services.cloud->Put("folder/save", "progress", [](bool) {});
    Pass(1);
    const auto get = [&](std::string_view path, size_t limit) {
        CloudObject object;
        other.cloud->Get(path, limit, [&](CloudObject answer) { object = std::move(answer); });
        for (int i = 0; i < 10; ++i) other.Update(0.1f);
        return object;
    };
    EXPECT_EQ(get("folder/save", 8).content, "progress");
    EXPECT_EQ(get("folder/save", 7).status, CloudObject::TooLarge);
    EXPECT_EQ(get("folder/nothing", 8).status, CloudObject::Missing);
}

TEST_F(ServicesTest, ATokenCountsOnlyForItsProviderAndNonce) {
    std::string token;
    std::string hashed = ToHex(Sha256("nonce"));
    std::transform(hashed.begin(), hashed.end(), hashed.begin(), ::tolower);
    services.apple->Ask(hashed, [&](const SignInResult& result) { token = result.token; });
    Pass(1);
    const auto accepted = [&](std::string_view provider, std::string_view nonce) {
        std::string id;
        services.cloud->LogIn(provider, token, nonce, [&](std::string answer) { id = std::move(answer); });
        Pass(1);
        return !id.empty();
    };
    EXPECT_TRUE(accepted("apple", "nonce"));
    EXPECT_FALSE(accepted("apple", "another"));
    EXPECT_FALSE(accepted("google", "nonce"));
}

TEST_F(ServicesTest, RemoteValuesComeFromTheirFile) {
    std::ofstream(folder.path / "remote") << R"({"LIVES_COUNTDOWN": 10, "EMPTY": ""})";
    EXPECT_EQ(services.remoteValues->Get("LIVES_COUNTDOWN", "30"), "30");
    int updates = 0;
    services.remoteValues->updated.Add(this, [&] { ++updates; });
    services.remoteValues->Fetch();
    Pass(1);
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(services.remoteValues->Get("LIVES_COUNTDOWN", "30"), "10");
    EXPECT_EQ(services.remoteValues->Get("OTHER", "30"), "30");
}
