#include "game/match3_classic/model/Match3Settings.h"
#include "game/match3_classic/views/cloth/ClothDemo.h"
#include "game/persistence/config/ConfigBase.h"
#include "tests/engine/EngineTest.h"

using namespace engine;
using namespace QzCloth;

namespace QzMatch3 {

struct Cloth : EngineTest {
    Ref<Object> chip;
    Ref<ClothDemo> cloth;

    void Hang(std::string_view fields) {
        const std::string layout = fmt::format(
            "Chip\n  .ClothDemo centralTarget=. localPositionTarget=. useLocalPosition clothRenderer=Fabric "
            "gravity=0,0,0 {}\n"
            "  Fabric\n    .SquareClothRenderer clothTextures=[{{\"itemColor\":\"Red\",\"texture\":\"ui/coin\"}}]",
            fields);
        chip = app.world->BuildLayout(*Layout::Parse(layout, "test"), nullptr);
        cloth = chip->Get<ClothDemo>();
        app.Step();
    }
    /// How far a point of the mesh is from where it rests.
    Vec2 Lag(int column, int row) {
        const Vec2 rest = Vec2(column, row) / Vec2(cloth->columnCount, cloth->rowCount) - 0.5f;
        return Vec2(cloth->clothRenderer->CurrentMesh()
                        .vertices[size_t(cloth->cloth.GetPointIndex(column, row))]
                        .position) -
               rest;
    }
    void Move(Vec2 way, int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            chip->SetLocalPosition(chip->LocalPosition() + Vec3(way, 0));
            app.Step();
        }
    }
};

TEST_F(Cloth, TheSolverTakesFixedStepsAndKeepsPointsOnTheirSides) {
    PointWorld world;
    PointMass falling, reference, kept;
    kept.SetRestingPostion({0.5f, 0, 0});
    PointPositionConstraint order;
    order.Init(kept, reference, PointPositionConstraint::Direction::X);
    kept.currentPosition.x = -0.3f;
    world.AddPoint(falling);
    world.AddConstraint(order);
    world.SetGravity({0, -100, 0});
    world.Step(0.025f);
    EXPECT_NEAR(falling.currentPosition.y, -0.01f * (1 + 2), 1e-6f) << "two steps";
    world.Step(0.0051f);
    EXPECT_NEAR(falling.currentPosition.y, -0.01f * (1 + 2 + 3), 1e-6f) << "and the rest makes a third";
    EXPECT_FLOAT_EQ(kept.currentPosition.x, 0.1f);
    EXPECT_EQ(kept.previosPosition, kept.currentPosition);
}

TEST_F(Cloth, IsPinnedWhereItsSettingSays) {
    for (const auto& [fields, pins] : {std::pair("attachPos=Bottom", 5u),
                                       {"attachPos=Center", 1u},
                                       {"attachPos=Center columnCount=3", 2u},
                                       {"attachPos=BottomCenter", 1u},
                                       {"attachPos=Top", 2u},
                                       {"attachPos=WholeCenter rowCount=3", 10u}}) {
        Hang(fields);
        EXPECT_EQ(dynamic_cast<MultiPointAttachConstraint&>(*cloth->cloth.pointWorld.constraints[0]).points.size(),
                  pins)
            << fields;
    }
    Hang("");
    EXPECT_EQ(cloth->cloth.pointWorld.constraints.size(), 1 + 40 + 32 + 30 + 72u);
    EXPECT_EQ(cloth->clothRenderer->CurrentMesh().indices.size(), 16 * 6u);
}

TEST_F(Cloth, SwaysComesToRestSleepsAndWakesForAFall) {
    Hang("damping=0.1 sleepAfterTime maxTimeBeforeSleep=2");
    Move({0.03f, 0}, 6);
    EXPECT_LT(Lag(2, 4).x, -0.05f) << "its top stays behind";
    app.Run(2.1f);
    EXPECT_TRUE(cloth->isSleeping);
    EXPECT_LT(glm::length(Lag(2, 4)), 0.01f);
    Move({0, -0.05f}, 3);
    EXPECT_FALSE(cloth->isSleeping);
    EXPECT_GT(Lag(2, 4).y, 0.02f);
}

TEST_F(Cloth, IsCarriedOrDraggedWhenToldAndAnswersAPush) {
    Hang("directlyFollow");
    Move({0.3f, -0.2f}, 4);
    EXPECT_LT(glm::length(Lag(4, 4)), 1e-4f);

    Hang("useMaxDifferenceMagnitude");
    chip->SetLocalPosition({1, 0, 0});
    cloth->Step(0);
    EXPECT_NEAR(Lag(4, 4).x, -0.25f, 1e-4f);

    Hang("row=1 column=1");
    cloth->ScaleOutBy(2);
    cloth->MoveAllBy({0, 1, 0});
    cloth->MoveBy({1, 0, 0});
    cloth->Step(0);
    EXPECT_EQ(Lag(4, 4), Vec2(1.5f, 1.5f));
    EXPECT_EQ(Lag(0, 0), Vec2(-0.5f, 0.5f));
}

TEST_F(Cloth, TakesTheColourSchemeOnlyOnDevicesThatAreSetTo) {
    Hang("");
    Match3Settings::instance().colorSettings = {
        {.chipChanges = {{.itemColor = ItemColor::Red, .change = true, .hue = 40, .scale = 0.5f}}}};
    SquareClothRenderer& picture = *cloth->clothRenderer;
    picture.SetClothTexture(ItemColor::Red);
    picture.UpdateMaterialSettings();
    EXPECT_FALSE(picture.values.Has("hue"));
    ConfigBase::instance()->changeChipOnDevice = true;
    picture.UpdateMaterialSettings();
    picture.UpdateMaterialSettings();
    EXPECT_EQ(picture.values.GetFloat("hue"), 40);
    EXPECT_EQ(picture.GetObject().LocalScale().x, 0.5f);
}

}  // namespace QzMatch3
