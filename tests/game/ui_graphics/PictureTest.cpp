#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {

/// The picture stays in the build folder, to be looked at.
TEST(ShapesPicture, FramesAndBubbles) {
    Application application({.pictures = true});
    World::Current().BuildLayout(*Layout::Parse(R"(Window anchor=fill
  .Canvas
  Ground anchor=fill
    .Image color=#6fa8c9
  Framed at=-560,230
    .DistortedImage sprite=ui/panel_wood bl=-180,-90,0 br=200,-130,0 tr=160,120,0 tl=-140,90,0 innerColor=white
  Square at=0,230 size=300x180
    .DistortedImage sprite=ui/panel_wood fixControlPointsToRectCorners innerColor=white
  Band at=560,230
    .DistortedImage sprite=ui/bubble implementation=CreateMesh2 outlineWidth=36 color=#ffc94d innerColor=#ffffff80 bl=-200,-120,0 br=180,-150,0 tr=220,130,0 tl=-120,100,0
  Plain at=-560,-250 size=460x260
    .BubbleImage sprite=ui/speech
  Cloud at=0,-250 size=460x260
    .BubbleImage sprite=ui/bubble bottomLeft={"controlPoint1":[-0.08,0.3],"controlPoint2":[0.08,0.3],"maxScale":0.78,"scaleCurve":[[0,0,1],[1,1,0]]} bottomRight={"controlPoint1":[-0.08,0.3],"controlPoint2":[0.08,0.3],"maxScale":0.78,"scaleCurve":[[0,0,1],[1,1,0]]} topRight={"controlPoint1":[-0.08,0.3],"controlPoint2":[0.08,0.3],"maxScale":0.78,"scaleCurve":[[0,0,1],[1,1,0]]} topLeft={"controlPoint1":[-0.08,0.3],"controlPoint2":[0.08,0.3],"maxScale":0.78,"scaleCurve":[[0,0,1],[1,1,0]]}
  Drawn at=560,-250 size=460x260
    .BubbleImage sprite=ui/bubble color=#ffe9a8 bottomLeft={"maxScale":0.7,"scaleCurve":[[0,0,1.2],[1,1,0]]} bottomRight={"maxScale":0.7,"scaleCurve":[[0,0,1.2],[1,1,0]]} topRight={"maxScale":0.7,"scaleCurve":[[0,0,1.2],[1,1,0]]} topLeft={"controlPoint2":[0.1,0.3],"maxScale":0.7,"scaleCurve":[[0,0,1.2],[1,1,0]]}
)",
                                                "test"),
                                 nullptr);
    application.Run(0.1f);
    EXPECT_TRUE(application.SavePicture("shapes.png"));
}

}  // namespace
