#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/ui/Touches.h"
#include "game/shared/effects/Movers.h"
#include "game/shared/format/TimeLeftUI.h"
#include "game/shared/math/MathTool.h"
#include "game/shared/math/QzMath.h"
#include "game/shared/math/ShapeGraphShape.h"
#include "game/shared/math/Vector3Ex.h"
#include "game/shared/QzUtil.h"
#include "game/shared/view/CenterOnChild.h"
#include "game/shared/view/CircleLayoutGroup.h"
#include "game/shared/view/ScreenHelpers.h"
#include "game/shared/view/UIBtnZoom.h"
#include "game/shared/view/VisualStyleSet.h"

using namespace engine;

namespace {

TEST(QzUtil, Geometry) {
    const std::vector<Vec2> square{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, clockwise(square.rbegin(), square.rend());
    EXPECT_FLOAT_EQ(QzUtil::SignedArea(square), -1);
    EXPECT_FLOAT_EQ(QzUtil::SignedArea(clockwise), 1);

    const std::tuple<Vec2, Vec2, float> turns[]{
        {{1, 0}, {0, 2}, 90}, {{0, 1}, {1, 1}, -45}, {{1, 0}, {-1, 0}, 180}, {{0, 0}, {1, 0}, 0}};
    for (const auto& [from, to, angle] : turns) EXPECT_NEAR(QzUtil::SignedAngle(from, to), angle, 0.001f);
    const std::pair<Vec3, float> ways[]{{{0, 1, 0}, 0}, {{1, 1, 0}, 45}, {{-1, 1, 0}, -45}, {{1, -1, 0}, -135}};
    for (const auto& [way, angle] : ways) EXPECT_NEAR(QzUtil::VisualRotationAngleUpAxis(way), angle, 0.001f);

    for (const auto& [mask, layer] : {std::pair(0, 31), {-4, 31}, {1, 0}, {2, 1}, {6, 2}})
        EXPECT_EQ(QzUtil::ToLayer(mask), layer);
    EXPECT_EQ(QzUtil::colorProvider.GetColor(9), QzUtil::colorProvider.GetColor(1));
    EXPECT_EQ(QzUtil::colorProvider.GetColor(-3), QzUtil::colorProvider.GetColor(0));
    std::vector<char> common;
    QzUtil::Intersection<char>({'a', 'a', 'b'}, {'a', 'a', 'c'}, common);
    EXPECT_EQ(common, std::vector<char>(4, 'a'));
}

TEST(ShapeGraphShape, HoldsWhatLiesOnOneSideOfAllEdges) {
    JSONData::ShapeGraphShape square{{{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
    EXPECT_EQ(square.GetOrientation(), JSONData::ShapeGraphShape::Orientation::CCW);
    for (int winding = 0; winding < 2; ++winding) {
        for (const auto& [point, inside] :
             {std::pair(Vec2(0.5f, 0.5f), true), {{1.5f, 0.5f}, false}, {{0.5f, -0.1f}, false}})
            EXPECT_EQ(square.IsInside(point), inside);
        std::reverse(square.points.begin(), square.points.end());
    }
    EXPECT_TRUE(JSONData::ShapeGraphShape().IsInside({5, 5}));
}

TEST(QzMath, Curves) {
    namespace Ease = QzMath::Ease;
    for (const auto& ease : {Ease::Linear, Ease::EaseInSine, Ease::EaseOutSine, Ease::EaseInOutSine, Ease::EaseInCubic,
                             Ease::EaseOutCubic, Ease::EaseInOutCubic}) {
        EXPECT_FLOAT_EQ(ease.Eval(0), 0);
        EXPECT_FLOAT_EQ(ease.Eval(1), 1);
        EXPECT_FLOAT_EQ(ease.Eval(2), 1);
    }
    EXPECT_FLOAT_EQ(Ease::Linear.Eval(0.25f), 0.296875f);
    EXPECT_FLOAT_EQ((QzMath::FloatRange{0, 5}.ClampWithInit(10, 3)), 8);
    const Vec3 points[]{{0, 0, 0}, {1, 0, 0}, {2, 3, 0}, {4, 4, 0}};
    EXPECT_EQ(Vector3Ex::CatmullRomLerp(points[0], points[1], points[2], points[3], -1), points[1]);
    EXPECT_EQ(Vector3Ex::CatmullRomLerp(points[0], points[1], points[2], points[3], 1), points[2]);
    EXPECT_EQ(Vector3Ex::OnGround({1, 2, 3}, 7), Vec3(1, 7, 3));
}

TEST(MathTool, WeightsVectorsAndDigests) {
    const Application application;
    EXPECT_EQ(MathTool::GetRandomKeyFromWeightDict({}), "None");
    for (int i = 0; i < 20; ++i) EXPECT_EQ(MathTool::GetRandomKeyFromWeightDict({{"a", 0}, {"b", 5}, {"c", 0}}), "b");
    EXPECT_EQ(MathTool::GetVec3ByString("(1.5, 2,-3)"), Vec3(1.5f, 2, -3));
    EXPECT_EQ(MathTool::GetVec3ByString("(1.5,x"), Vec3(1.5f, 0, 0));
    EXPECT_EQ(Hash::getHashSha256("abc"), "ungWv48Bz+pBQUDeXa4iI7ADYaOWF3qctBD/YfIAFa0=");
}

TEST(CircleLayoutGroup, Angles) {
    struct {
        const char* what;
        CircleLayoutGroup group;
        int children;
        float first, step;
    } cases[4];
    auto set = [&](int i, const char* what, int children, float first, float step, auto change) {
        cases[i].what = what;
        cases[i].children = children;
        cases[i].first = first;
        cases[i].step = step;
        change(cases[i].group);
    };
    set(0, "all around", 4, 90, 90, [](auto& g) { g.initAngle = 90; });
    set(1, "one alone in a sector", 1, 30, 0, [](auto& g) {
        g.mode = CircleLayoutGroup::LayoutMode::Sector;
        g.initAngle = 30;
    });
    set(2, "equal gaps at both ends", 3, 22.5f, 22.5f, [](auto& g) {
        g.mode = CircleLayoutGroup::LayoutMode::Sector;
        g.sectorAlignCenter = true;
    });
    set(3, "fixed distance about the middle", 3, 45 - 28.6479f, 28.6479f, [](auto& g) {
        g.mode = CircleLayoutGroup::LayoutMode::Sector;
        g.sectorAlignCenter = g.keepRadLen = true;
        g.keepRadLenVal = 50;
    });
    for (const auto& c : cases) {
        EXPECT_NEAR(c.group.Angles(c.children).first, c.first, 0.001f) << c.what;
        EXPECT_NEAR(c.group.Angles(c.children).second, c.step, 0.001f) << c.what;
    }
}

TEST(VisibilityHelper, SwitchesOnlyWhatDiffersInTheEnd) {
    Application application;
    struct Watcher : Component {
        int hidden = 0;
        void OnDisable() override { ++hidden; }
    };
    const Ref<Object> a = NewObject("A"), b = NewObject("B");
    const Ref<Watcher> watcher = a->Add<Watcher>();
    VisibilityHelper visibility;
    visibility.SetActive({a, b, nullptr}, false);
    VisualStyleSet style;
    style.objects = {{a, VisualStyleSet::Action::Show}};
    style.Apply(visibility);
    visibility.Complete();
    EXPECT_TRUE(a->IsActive());
    EXPECT_FALSE(b->IsActive());
    EXPECT_EQ(watcher->hidden, 0);

    visibility.Clear();
    visibility.SaveIsVisible({a, b, nullptr});
    a->SetActive(false);
    b->SetActive(true);
    visibility.Complete();
    EXPECT_TRUE(a->IsActive() && !b->IsActive()) << "as they were";
}

TEST(CameraShake, JoltsAndComesBack) {
    Application application;
    const Ref<Object> camera = NewObject("Camera");
    const Ref<CameraShake> shake = camera->Add<CameraShake>();
    application.Step();
    EXPECT_EQ(camera->Position(), Vec3(0));
    CameraShake::myCameraShake()->ShakeCamera(1, 0.5f);
    application.Run(0.3f);
    EXPECT_NE(camera->Position(), Vec3(0));
    application.Run(0.4f);
    EXPECT_EQ(camera->Position(), Vec3(0));
}

TEST(UIBtnZoom, TakesTheSameTimeAtEveryFrameRate) {
    Application application;
    World::Current().BuildLayout(
        *Layout::Parse("Window anchor=fill\n  .Canvas\n  Go : GreenButton\n    .UIBtnZoom", "test"), nullptr);
    const Ref<Object> button = FindObject("Go");
    const Ref<UIBtnZoom> zoom = button->Get<UIBtnZoom>();
    for (const float frame : {0.05f, 0.01f}) {
        zoom->OnTouchDown({});
        application.Run(0.1f, frame);
        EXPECT_GT(button->LocalScale().x, 0.91f) << frame;
        application.Run(0.1f, frame);
        EXPECT_FLOAT_EQ(button->LocalScale().x, 0.9f) << frame;
        zoom->OnTouchUp({});
        application.Run(0.2f, frame);
        EXPECT_FLOAT_EQ(button->LocalScale().x, 1) << frame;
    }
    button->Get<Button>()->interactable = false;
    zoom->OnTouchDown({});
    application.Run(0.2f);
    EXPECT_EQ(button->LocalScale().x, 1);
}

TEST(CenterOnChild, ComesToRestWithTheNearestChildInTheMiddle) {
    Application application;
    World::Current().BuildLayout(*Layout::Parse(R"(Window anchor=fill
  .Canvas
  View size=600x200
    .ScrollView horizontal vertical=false
    .CenterOnChild
    Content size=1000x200 anchor=left
      .RowLayout spacing=20
      A size=200x200
      B size=300x200
      C size=200x200
)",
                                                "test"),
                                 nullptr);
    application.Step();
    const Ref<CenterOnChild> view = FindFirst<CenterOnChild>();
    const Ref<Object> b = FindObject("B"), c = FindObject("C"), content = FindObject("Content");
    view->Init(1);
    EXPECT_NEAR(b->Position().x, view->Position().x, 0.01f);
    view->OnDragBegin({});
    content->SetLocalPosition(content->LocalPosition() - Vec3(150, 0, 0));
    view->OnDrag({});
    view->OnDragEnd({});
    application.Run(2);
    EXPECT_EQ(view->CurCenterChildItem(), c);
    EXPECT_NEAR(c->Position().x, view->Position().x, 0.1f);
    view->SetCellScale();
    EXPECT_GT(c->LocalScale().x, b->LocalScale().x);
}

TEST(ScreenMessagePanel, ANewMessageTakesThePlaceOfTheOldAndGoes) {
    Application application;
    const Ref<Object> object =
        World::Current().BuildLayout(*Layout::Parse("Notice : ScreenMessagePanel", "test"), nullptr);
    const Ref<ScreenMessagePanel> panel = object->Get<ScreenMessagePanel>();
    panel->Play("First");
    application.Run(1.5f);
    panel->Play("Second");
    application.Run(1.5f);
    EXPECT_TRUE(object->IsActive());
    EXPECT_EQ(panel->message->text->text, "Second");
    application.Run(1);
    EXPECT_FALSE(object->IsActive());
}

TEST(WideAspectBars, LeaveWhenTheyHaveFadedAndComeBack) {
    Application application;
    const Ref<Object> object = NewObject("Bars");
    const Ref<WideAspectBars> bars = object->Add<WideAspectBars>();
    bars->canvasGroup = object->Add<CanvasGroup>();
    bars->SetAlpha(0.4f);
    bars->AnimateHide();
    application.Run(0.5f);
    EXPECT_NEAR(bars->canvasGroup->Alpha(), 0.2f, 0.02f);
    application.Run(0.6f);
    EXPECT_FALSE(object->IsActive());
    bars->AnimateShow();
    application.Run(1.1f);
    EXPECT_TRUE(object->IsActive());
    EXPECT_EQ(bars->canvasGroup->Alpha(), 1);
}

}  // namespace

TEST(TimeLeftUI, StandsInALayoutBesideAnAreaThatTakesTouches) {
    Application application;
    World::Current().BuildLayout(*Layout::Parse(R"(Window anchor=fill
  .Canvas
  Go : GreenButton
  Clock size=600x300
    .RaycastArea
    .TimeLeftUI leftTimeText=Left
    Left
      .Label
)",
                                                "test"),
                                 nullptr);
    application.Step();
    const Ref<Object> clock = FindObject("Clock");
    ASSERT_TRUE(clock->Get<TimeLeftUI>());
    clock->Get<TimeLeftUI>()->Refresh(245 * Clock::second);
    EXPECT_EQ(FindObject("Left")->Get<Label>()->text, "04:05");
    EXPECT_NE(Touches::Tap(FindObject("Go")), "") << "the area covers the button";
    clock->SetActive(false);
    EXPECT_EQ(Touches::Tap(FindObject("Go")), "");
}
