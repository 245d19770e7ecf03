#include "game/framework/procedure/SampleScreen.h"
#include "game/garage/camera/SimpleRotWorld.h"
#include "game/garage/cars/CarBrowser.h"
#include "game/garage/decoration/GraphicsSceneConfig.h"
#include "game/garage/decoration/VisualSprite.h"
#include "tests/game/garage/GarageFixture.h"

using namespace engine;

namespace {

struct GarageSamples : GarageFixture {
    bool Shows(const std::string& scene) {
        SampleScreen::Choose(scene);
        game->world->LoadScene("Boot");
        const bool isThere = Appears(scene, 30);
        game->Run(0.2f);
        return isThere;
    }
};

}  // namespace

TEST_F(GarageSamples, ATapFurnishesTheForemostPlaceThatIsOpen) {
    ASSERT_TRUE(Shows("FlatRoom"));
    const auto room = RoomsBackend::instance()->GetRoom("FlatRoom");
    const auto tap = [&](Vec2 place) { Drag(place, place, 0.05f); };
    const Vec2 onBoth(1340, 200);
    tap({100, 100});
    EXPECT_FALSE(room.IsOwned("car"));
    tap(onBoth);
    EXPECT_TRUE(room.IsOwned("car") && !room.IsOwned("plant")) << "the plant waits for the car";
    tap(onBoth);
    EXPECT_TRUE(FindObject("FlatRoom/Potted plant") && room.IsOwned("plant"));
    tap({700, 300});
    EXPECT_EQ(room.GetVisualObject("car").selectedVariationIndex(), 1);

    const auto shown = FindObject("FlatRoom/Potted plant")->Get<VisualSprite>();
    const Vec3 place = shown->spriteTransform->Position();
    shown->pivotTransform->SetLocalScale(2);
    shown->pivotTransform->SetLocalPosition({50, 0, 0});
    shown->ResetVisually();
    EXPECT_NEAR(glm::distance(shown->spriteTransform->Position(), place), 0, 1e-3f) << "as before its animation";
}

TEST_F(GarageSamples, TheBrowserGoesFromCarToCarAndOpensNoClosedOne) {
    WorkOn(1);
    ASSERT_TRUE(Shows("CarBrowser"));
    EXPECT_TRUE(FindObject("Large/Done") && FindObject("Third/Lock"));
    EXPECT_FALSE(FindObject("CarBrowser/Previous"));
    ASSERT_TRUE(Tap("CarBrowser/Next"));
    ASSERT_TRUE(Tap("Large/Open"));
    ASSERT_TRUE(Tap("CarBrowser/Next"));
    game->Run(0.2f);
    EXPECT_EQ(FindFirst<ScrollableSelectCarScreen>()->carNumText->text, "[3]");
    EXPECT_FALSE(FindObject("Large/Open"));
    EXPECT_EQ(CarsDB::instance()->Active(), &Car(1));

    ASSERT_TRUE(Tap("CarBrowser/Previous"));
    game->Run(0.2f);
    EXPECT_FALSE(FindObject("Large/Done"));
    Car(1).roomAccessor().SetPassed(true);
    FindFirst<ScrollableSelectCarScreenButton>()->ShowPassedAnimation();
    EXPECT_TRUE(FindObject("Large/Done"));

    const Ref<Object> card = FindObject("Row/First"), far = card->Parent()->Children().back();
    ScrollableSelectCarScreen::CenterContainerToCenterChild(*far);
    EXPECT_EQ(card->Parent()->LocalPosition().x, -far->LocalPosition().x);
    Tasks::Run(ScrollableSelectCarScreen::MoveCenterContainerToCenterChild(card, 0.5f));
    game->Run(0.6f);
    EXPECT_EQ(card->Parent()->LocalPosition().x, -card->LocalPosition().x);
    ASSERT_TRUE(Tap("First/Open"));
    EXPECT_TRUE(game->RunUntil([] { return CarsDB::instance()->Active() == &Car(0); }, 1));
}

TEST_F(GarageSamples, TheStudioTurnsWithinItsLimitsAndChangesItsLight) {
    ASSERT_TRUE(Shows("CarStudio"));
    EXPECT_NEAR(FindObject("Car/Wheels/FrontLeft")->Position().x, -0.655f, 1e-3f);
    Drag({900, 1000}, {1200, 100});
    EXPECT_NEAR(SimpleRotWorld::Instance()->initRot.y, 170, 3);
    EXPECT_EQ(SimpleRotWorld::Instance()->initRot.x, 45);
    ASSERT_TRUE(Tap("Display/Light"));
    game->Run(0.2f);
    EXPECT_TRUE(FindObject("Evening") && !FindObject("CarStudio/Hall"));
    SimpleRotWorld::Instance()->HideWorld();
    EXPECT_FALSE(FindObject("Car/Wheels"));
    SimpleRotWorld::Instance()->ShowWorld();
    EXPECT_TRUE(FindObject("Car/Wheels"));
}

TEST(FlatRooms, MarkersLieBelowOrAboveAllThatAnObjectCanShow) {
    GraphicsSceneConfig::VisualObject sofa;
    sofa.variations = {{.sprites = {{.depth = 4}, {.depth = 7}}}};
    sofa.defaultVariation = {.sprites = {{.depth = 2}}};
    EXPECT_EQ(sofa.depthForMarkerLines(), 3);
    sofa.hasDefaultVariation = true;
    EXPECT_EQ(sofa.depthForMarkerLines(), 1);
    sofa.sceneObjectInfo.isMarkersAbove = true;
    EXPECT_EQ(sofa.depthForMarkerLines(), 8);

    sofa.name = "sofa";
    EXPECT_EQ(sofa.animationSettingsName(), "sofa");
    sofa.sceneObjectInfo.animationSettingsName = "Bounce";
    EXPECT_EQ(sofa.animationSettingsName(), "Bounce");

    const MarginsInfo margins{.totalWidth = 400, .rightMargin = 100, .totalHeight = 200, .topMargin = 100};
    EXPECT_EQ(margins.visibleScenePercent(), Vec2(0.75f, 0.5f));
    EXPECT_EQ(margins.marginsOffset(), Vec2(100, -100));
}
