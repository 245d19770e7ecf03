/*
 * Checks how assets travel from bundles on disk through the resource manager and its cache, and
 * when they are let go. The first and third tests load real assets and watch whether they survive
 * each kind of unloading. The second builds a small package in a temporary folder to compare the
 * verification levels, and the last works on the object pool alone, using the use count of a
 * shared handle to see who still holds on.
 */
#include <fstream>

#include "engine/render/ModelTree.h"
#include "engine/storage/AssetPackage.h"
#include "game/framework/core/BaseManager.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/pool/AssetObjectPool.h"
#include "game/framework/resource/AssetLogger.h"
#include "game/framework/resource/ResourceManager.h"
#include "tests/engine/storage/TemporaryFolder.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

using Packages = FrameworkTest;

TEST_F(Packages, AModelComesFromItsBundleAndGoesOnceNobodyHasIt) {
    StartModules<ResourceManager>();
    ResourceManager& resources = *GameModule::Resource.Get();
    resources.InitResources({});
    // Initialisation is finished by running frames, so `IsDataWhole` is asked only afterwards.
    app.Run(0.1f);
    ASSERT_TRUE(resources.IsDataWhole());
    EXPECT_THROW(resources.GetAssetInfo("a", "Nowhere"), FrameworkException);
    EXPECT_FALSE(resources.LoadRawFile("packages.json")) << "files are no assets";

    // As long as the encrypted form of the four letters: 15 characters in front and then the text
    // itself.
    std::string front(19, 'x');
    std::ifstream(AssetPackage::FindBundle("models/cars/Pip.glb")).read(front.data(), 19);
    EXPECT_EQ(front, FileOffsetEncryption::Encrypt("glTF"));

    Ref<ModelTree> car = Assets::Get<ModelTree>("cars/Pip");
    // Observes the model without keeping it alive; the strong reference is `car`.
    const Watch life(*car);
    resources.UnloadUnusedAssets();
    EXPECT_EQ(Assets::Get<ModelTree>("cars/Pip"), car);
    car = nullptr;
    resources.UnloadUnusedAssets();
    EXPECT_TRUE(life.IsOver());

    // The returned reference is gone at the end of this statement, so only the module can be
    // keeping the model.
    const Watch cached(*resources.LoadAsset<ModelTree>("cars/Pip", "CarScene"));
    resources.UnloadUnusedAssets();
    EXPECT_FALSE(cached.IsOver()) << "the module's cache keeps what went through it";
}

TEST_F(Packages, EachLevelOfVerificationFindsMoreAndALoggerHearsOfIt) {
    using enum PackageVerifyLevel;
    StartModules<BaseManager>();
    const TemporaryFolder data;
    const std::filesystem::path folder = data.path / "bundles/Extra";
    std::filesystem::create_directories(folder);
    // The one expected file has 17 bytes, the encrypted length of a text of two characters.
    std::ofstream(folder / "manifest.json") << R"({"a.bundle": 17})";
    Assets::AddFolder(data.path);
    AssetPackage package("Extra");
    AssetLogger logger;
    const auto passes = [&] {
        // Counts how many of the three levels accept the package as it is now on disk.
        return std::ranges::count_if(std::array{Presence, Size, Prefix},
                                     [&](auto level) { return package.Initialize(level, &logger); });
    };
    EXPECT_EQ(passes(), 0);
    EXPECT_THAT(problems.at(0), testing::AllOf(testing::HasSubstr("[ERROR]"), testing::HasSubstr("a.bundle")));
    // Encrypted `a` has 16 bytes and is merely present; 17 times `x` also has the right size but
    // not the prefix; encrypted `ab` meets all three.
    for (const auto& [content, levels] : {std::pair(FileOffsetEncryption::Encrypt("a"), 1),
                                          {std::string(17, 'x'), 2},
                                          {FileOffsetEncryption::Encrypt("ab"), 3}}) {
        // The stream is a temporary, closed at the end of this statement, so the content is on
        // disk before the check.
        std::ofstream(folder / "a.bundle") << content;
        EXPECT_EQ(passes(), levels);
    }

    problems.clear();
    logger.Log("fine");
    logger.Warning("odd");
    EXPECT_THAT(problems, testing::ElementsAre(testing::HasSubstr("odd")));
    EXPECT_THROW(logger.Exception(std::out_of_range("broken")), FrameworkException);
}

TEST_F(Packages, AnAssetComesLaterTheFirstTimeAndAtOnceAfterThat) {
    StartModules<ResourceManager>();
    ResourceManager& resources = *GameModule::Resource.Get();
    std::vector<Ref<Layout>> come;
    const auto ask = [&] {
        resources.LoadAssetSync<Layout>("panels/LoginPanel", [&](Ref<Layout> one) { come.push_back(one); });
    };
    // The first request is answered only while frames run. The second finds the asset loaded and
    // calls back before it returns, with the same object.
    ask();
    EXPECT_TRUE(come.empty());
    app.Run(0.1f);
    ask();
    EXPECT_THAT(come, testing::ElementsAre(resources.LoadAsset<Layout>("panels/LoginPanel"), come.at(0)));
    EXPECT_EQ(resources.GetAssetPath("cars/Pip", "CarScene"), "CarScene/cars/Pip");

    resources.InitResources({});
    app.Run(0.1f);
    const Ref<ModelTree> car = Assets::Get<ModelTree>("cars/Pip");
    // Unlike `UnloadUnusedAssets`, this ignores the reference held in `car`, and the next request
    // makes a new object.
    resources.ForceUnloadAllAssets();
    EXPECT_NE(Assets::Get<ModelTree>("cars/Pip"), car) << "dropped although somebody had it";
}

TEST_F(Packages, TheCacheCountsReferencesAndLetsGoOfWhatIsReturned) {
    AssetObjectPool pool;
    const auto handle = std::make_shared<int>();
    const Ref<Asset> first = Make<Asset>(), second = Make<Asset>();
    pool.Register(AssetPoolObject::Create("first", first, handle));
    pool.Register(AssetPoolObject::Create("second", second, handle));
    AssetPoolObject* twice = pool.Get("first");
    // Creation counts as one use and `Get` as another, so one return leaves one. `pool.Return`
    // below takes that last one, and the entry disappears.
    twice->OnReturn();
    EXPECT_TRUE(twice->IsUsed()) << "it was asked for once more";
    const auto single = AssetPoolObject::Create("single", first, handle);
    EXPECT_TRUE(single->IsUsed());
    single->OnReturn();
    EXPECT_FALSE(single->IsUsed());
    pool.Return(first);
    EXPECT_FALSE(pool.Get("first"));
    // `single` still exists here, but it let go of its handle when its count reached zero.
    EXPECT_EQ(handle.use_count(), 2) << "ours and the second's";
    pool.Release();
    EXPECT_EQ(handle.use_count(), 1);
    EXPECT_THROW(pool.Return(nullptr), FrameworkException);
    EXPECT_THROW(AssetPoolObject::Create("first", first, nullptr), FrameworkException);
}
