// What only a picture shows. They are small, for the processor draws them.
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/HollowPanel.h"
#include "game/garage/tools/SprayedCoat.h"
#include "tests/game/garage/GarageFixture.h"

using namespace engine;

namespace {

struct GaragePicture : GarageFixture {
    GaragePicture() {
        game.reset();
        game = std::make_unique<Application>(
            Settings{.pictures = true, .saveFolder = Saves(), .width = 320, .height = 180});
    }
    /// Red, green and blue together, at a place of the window.
    int Light(Vec2 place) {
        game->draw();
        Bitmap picture = game->graphics->TakePicture();
        const uint8_t* pixel = picture.At(int(place.x), picture.height - 1 - int(place.y));
        return pixel[0] + pixel[1] + pixel[2];
    }
};

}  // namespace

TEST_F(GaragePicture, BothKindsOfGuideDarkenAllButTheirControl) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Rests());
    const Vec2 wall(160, 140), button = At("Left/Tasks") + Vec2(-8, 6);
    const int wallBefore = Light(wall), buttonBefore = Light(button);
    const auto isLit = [&] {
        game->Run(1);
        return Light(wall) < wallBefore / 2 && std::abs(Light(button) - buttonBefore) < 10;
    };
    HollowPanel::OpenHollowMask(true, FindObject("Left/Tasks"));
    EXPECT_TRUE(isLit());
    HollowPanel::CloseHollowMask();
    EXPECT_FALSE(isLit());
    GuideManager::Instance()->ShowGuide({FindObject("Left/Tasks")->Get<Button>()});
    EXPECT_TRUE(isLit());
}

TEST_F(GaragePicture, ANewCoatIsSeenOnlyWhereItWasSprayed) {
    WorkOn(0, 3);
    SetStars(1000);
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Rests());
    PartFitting::Instance()->IntantTaskSelect({.price = 1, .part = &Part("Body")});
    for (int i = 0; i < 50 && !FindObject("SprayTool"); ++i) Work();
    game->Run(1);
    const CarCamera& camera = *Garage().scene()->camera;
    const Vec3 rear(-0.7f, 0.7f, -1.1f), front(-0.7f, 0.7f, 1.1f);
    const auto lightOn = [&](Vec3 wing) { return Light(Vec2(camera.WorldToScreenPoint(wing))); };
    const int rearBefore = lightOn(rear), frontBefore = lightOn(front);

    const Ref<SprayedCoat> coat = FindFirst<SprayedCoat>();
    const Ray ray = camera.ScreenPointToRay(Vec2(camera.WorldToScreenPoint(front)));
    coat->Spray(ray.origin + ray.direction * coat->Cast(ray));
    game->Step();
    EXPECT_GT(std::abs(lightOn(front) - frontBefore), 20);
    EXPECT_EQ(lightOn(rear), rearBefore);
}
