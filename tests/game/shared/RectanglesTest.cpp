#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextMesh.h"
#include "game/shared/QzUtil.h"
#include "game/shared/view/ScreenHelpers.h"
#include "tests/game/shared/LayoutFixture.h"

using namespace engine;

namespace {

using Rectangles = LayoutFixture;

MATCHER_P(IsAt, place, "") { return glm::distance(Vec2(arg), place) < 0.01f; }

TEST_F(Rectangles, AreMeasuredPlacedAndKeptInside) {
    const Ref<Object> room = Build("Room size=100x60\n  Box size=10x10 scale=2 at=80,0"), box = FindObject("Box");
    const UIUtil& util = QzUtil::uiUtil;
    EXPECT_THAT(util.GetWorldDimensions(*box), IsAt(Vec2(20, 20)));
    const auto around = util.GetAABB({room, box});
    EXPECT_THAT(around.first, IsAt(Vec2(-50, -30)));
    EXPECT_THAT(around.second, IsAt(Vec2(90, 30)));
    util.RestrictRectTransform(*box, *room);
    EXPECT_THAT(box->Position(), IsAt(Vec2(45, 0)));
    util.PositionRectInsideRect(*room, *box, {25, 60});
    EXPECT_THAT(box->Position(), IsAt(Vec2(-25, 30)));
}

TEST_F(Rectangles, CoverWhatTheCameraSees) {
    const Ref<Camera> camera = Build("Eye at=0,0,-10 tag=MainCamera\n  .Camera size=4.5")->Get<Camera>();
    const Ref<Object> ground = Build("Ground\n  .SpriteRenderer sprite=ui/coin\n  .ResizeSpriteToFitScreen");
    EXPECT_THAT(ground->Get<SpriteRenderer>()->Bounds().size, IsAt(Vec2(16, 9)));
    Build("Room size=4x3\n  Cover size=1x1");
    QzUtil::uiUtil.AnchorRectInsideScreen(*FindObject("Cover"), *camera);
    EXPECT_THAT(FindObject("Cover")->Size(), IsAt(Vec2(16, 9)));
}

TEST_F(Rectangles, StandOnACircle) {
    Build(R"(Window
  .Canvas
  Ring size=0x0
    .CircleLayoutGroup radius=100 initAngle=90
    A size=20x20
    B size=40x40
)");
    EXPECT_THAT(FindObject("A")->LocalPosition(), IsAt(Vec2(0, 100)));
    EXPECT_THAT(FindObject("B")->LocalPosition(), IsAt(Vec2(0, -100)));
}

TEST_F(Rectangles, TakeALayerAPlaceInTheOrderAndAPictureByItsPath) {
    const Ref<Object> all = Build(
        "All\n  Mesh\n    .MeshRenderer\n    .QzSetSortingLayer sortingLayer={\"sortingOrder\":7}\n  Picture "
        "size=9x9\n    .Image");
    EXPECT_EQ(FindObject("Mesh")->Get<MeshRenderer>()->sortingOrder, 7);
    QzUtil::SetLayerRecursively(all, QzUtil::LayerMask{0b110});
    EXPECT_EQ(FindObject("Picture")->layer, 2);
    VellumExtension::SetSprite(FindFirst<Image>(), "ui/coin");
    EXPECT_EQ(FindFirst<Image>()->sprite, Assets::Get<Sprite>("ui/coin"));
    EXPECT_ANY_THROW(VellumExtension::SetSprite(FindFirst<Image>(), ""));
}

TEST_F(Rectangles, AndSignsMayBeMissingWhenTheyAreChanged) {
    Build("All\n  Sign\n    .TextMesh\n  Picture size=9x9\n    .Image");
    for (const Ref<TextMesh>& sign : {FindFirst<TextMesh>(), Ref<TextMesh>()}) QzUtil::ChangeText(sign, 1234);
    for (const Ref<Image>& picture : {FindFirst<Image>(), Ref<Image>()}) QzUtil::SetColor(picture, {1, 0, 0, 0.5f});
    EXPECT_EQ(FindFirst<TextMesh>()->text, "1234");
    EXPECT_EQ(FindFirst<Image>()->color, Color(1, 0, 0, 0.5f));
}

}  // namespace
