#include <fstream>

#include "engine/render/ModelTree.h"
#include "engine/storage/AssetPackage.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/pool/AssetObjectPool.h"
#include "game/framework/resource/ResourceManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

using Packages = FrameworkTest;

TEST_F(Packages, AModelComesFromItsBundleAndGoesOnceNobodyHasIt) {
    StartModules<ResourceManager>();
    ResourceManager& resources = *GameModule::Resource.Get();
    resources.InitResources({});
    app.Run(0.1f);
    ASSERT_TRUE(resources.IsDataWhole());
    EXPECT_THROW(resources.GetAssetInfo("a", "Nowhere"), FrameworkException);

    std::string front(19, 'x');
    std::ifstream(AssetPackage::FindBundle("models/cars/Pip.glb")).read(front.data(), 19);
    EXPECT_EQ(front, FileOffsetEncryption::Encrypt("glTF"));

    Ref<ModelTree> car = Assets::Get<ModelTree>("cars/Pip");
    const Watch life(*car);
    resources.UnloadUnusedAssets();
    EXPECT_EQ(Assets::Get<ModelTree>("cars/Pip"), car);
    car = nullptr;
    resources.UnloadUnusedAssets();
    EXPECT_TRUE(life.IsOver());

    const Watch cached(*resources.LoadAsset<ModelTree>("cars/Pip", "CarScene"));
    resources.UnloadUnusedAssets();
    EXPECT_FALSE(cached.IsOver()) << "the module's cache keeps what went through it";
}

TEST_F(Packages, AnAssetComesLaterTheFirstTimeAndAtOnceAfterThat) {
    StartModules<ResourceManager>();
    ResourceManager& resources = *GameModule::Resource.Get();
    std::vector<Ref<Layout>> come;
    const auto ask = [&] {
        resources.LoadAssetSync<Layout>("panels/LoginPanel", [&](Ref<Layout> one) { come.push_back(one); });
    };
    ask();
    EXPECT_TRUE(come.empty());
    app.Run(0.1f);
    ask();
    EXPECT_THAT(come, testing::ElementsAre(resources.LoadAsset<Layout>("panels/LoginPanel"), come.at(0)));
    EXPECT_EQ(resources.GetAssetPath("cars/Pip", "CarScene"), "CarScene/cars/Pip");

    resources.InitResources({});
    app.Run(0.1f);
    const Ref<ModelTree> car = Assets::Get<ModelTree>("cars/Pip");
    resources.ForceUnloadAllAssets();
    EXPECT_NE(Assets::Get<ModelTree>("cars/Pip"), car) << "dropped although somebody had it";
}

TEST_F(Packages, TheCacheCountsReferencesAndLetsGoOfWhatIsReturned) {
    AssetObjectPool pool;
    const auto handle = std::make_shared<int>();
    const Ref<Asset> first = Make<Asset>(), second = Make<Asset>();
    pool.Register(AssetPoolObject::Create("first", first, handle));
    pool.Register(AssetPoolObject::Create("second", second, handle));
    EXPECT_EQ(pool.Get("first")->ReferenceCount(), 2);
    pool.Return(first);
    EXPECT_FALSE(pool.Get("first"));
    EXPECT_EQ(handle.use_count(), 2) << "ours and the second's";
    pool.Release();
    EXPECT_EQ(handle.use_count(), 1);
    EXPECT_THROW(pool.Return(nullptr), FrameworkException);
    EXPECT_THROW(AssetPoolObject::Create("first", first, nullptr), FrameworkException);
}
