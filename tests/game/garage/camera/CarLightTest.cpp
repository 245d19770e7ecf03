#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/render/Graphics.h"
#include "game/garage/camera/BPCEMVisualisation.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {

using CarLightTest = EngineTest;

TEST_F(CarLightTest, TheHallShownLastLightsTheCars) {
    const auto show = [](std::string_view text) {
        return World::Current().BuildLayout(*Layout::Parse(text, "test"), nullptr);
    };
    const Ref<Object> hall = show(
        "Hall at=10,0,0\n  .BPCEMVisualisation center=0,2,0 size=8,4,6 position=0,1,0 mainLightFactor=0.5 "
        "ambientSky=#ff0000 imageBasedLighting=GarageLight\n");
    const MaterialValues& scene = Graphics::Current().list.scene;
    EXPECT_EQ(scene.GetVector("_BBoxMin_G"), Vec4(6, 0, -3, 0));
    EXPECT_EQ(scene.GetVector("_BBoxMax_G"), Vec4(14, 4, 3, 0));
    EXPECT_EQ(scene.GetVector("_EnviCubeMapPos_G"), Vec4(10, 1, 0, 0));
    EXPECT_EQ(scene.GetFloat("_Qz_DiffuseAmount_"), 0.5f);

    const Ref<Object> other = show("Yard\n  .BPCEMVisualisation ambientSky=#0000ff\n");
    EXPECT_EQ(scene.GetColor("_Qz_AMBIENT_SKY_"), (Color{0, 0, 1}));
    EXPECT_EQ(scene.GetFloat("_Qz_DiffuseAmount_"), 1) << "without a description its own amounts count";
    EXPECT_EQ(BPCEMVisualisation::Instance(), other->Get<BPCEMVisualisation>());
    hall->SetActive(false);
    hall->SetActive(true);
    EXPECT_EQ(scene.GetColor("_Qz_AMBIENT_SKY_"), (Color{1, 0, 0}));
}

TEST_F(CarLightTest, ProbesGiveTheBoxesAndOnlyWhoKnowsTwoGetsTheSecond) {
    const auto light = World::Current()
                           .BuildLayout(*Layout::Parse(R"(Hall at=10,0,0
  .BPCEMVisualisation reflectionProbe=Near reflectionProbe1=Far setParamsFromReflectionProbe
  Near at=1,0,0
    .ReflectionProbe size=2,2,2
  Far at=5,0,0
    .ReflectionProbe size=4,4,4)",
                                                       "test"),
                                        nullptr)
                           ->Get<BPCEMVisualisation>();
    const Ref<Material> one = Make<Material>(), two = Make<Material>();
    two->values.Set("_BBoxMax1", Vec4(0));
    light->UpdateMaterials({one, two});
    EXPECT_EQ(one->values.GetVector("_BBoxMin"), Vec4(10, -1, -1, 0));
    EXPECT_FALSE(one->values.Has("_BBoxMin1"));
    EXPECT_EQ(two->values.GetVector("_BBoxMax1"), Vec4(17, 2, 2, 0));
}

}  // namespace
