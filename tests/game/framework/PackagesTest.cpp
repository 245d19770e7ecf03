#include <fstream>

#include "engine/render/ModelTree.h"
#include "engine/storage/AssetPackage.h"
#include "game/framework/core/FrameworkException.h"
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
