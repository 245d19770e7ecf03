#include "game/garage/model/CarModel.h"

#include <gmock/gmock.h>

#include "engine/render/MeshRenderer.h"
#include "game/garage/authoring/VariantAuthoring.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/model/CarModelColliders.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/tools/PartHinge.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

/// A car of a few lines, which the player has touched or not.
struct CarModelTest : GameFixture {
    Ref<CarModel> car;

    void Build(std::string_view parts) {
        if (car) DestroyNow(&car->GetObject());
        car = World::Current()
                  .BuildLayout(*Layout::Parse(R"(Car
  .CarModel modelInfo={"variantGroups":[{"name":"Rims","variations":[{},{}]}]})" +
                                                  std::string(parts),
                                              "test"),
                               nullptr)
                  ->Get<CarModel>();
        car->InitForRuntime();
    }
    CarModelPart& Part(std::string_view name) const { return *car->GetObject().Find(name)->Get<CarModelPart>(); }
    void Own(std::initializer_list<const char*> parts) const {
        for (const char* part : parts) Part(part).partInfo.SetOwned(true);
        car->RefreshVisibilityOnParts();
    }
    /// Names of objects, joined by blanks.
    static std::string Names(const auto& components) {
        std::string names;
        for (const auto& each : components) names += (names.empty() ? "" : " ") + each->Name();
        return names;
    }
    std::string Shown() const {
        CarModel::Parts shown;
        for (const auto& part : car->parts)
            if (part->IsActive()) shown.push_back(part);
        return Names(shown);
    }
};

}  // namespace

TEST_F(CarModelTest, PartsAreForSaleGroupByGroup) {
    Build(R"(
  Frame
    .CarModelPart partInfo={"isDefault":true,"groupIndex":1}
  Wheels
  Lights
  Doors
    .CarModelPart partInfo={"groupIndex":1}
  Roof
    .CarModelPart partInfo={"groupIndex":2})");
    EXPECT_EQ(Names(car->AvailablePartsAsTasks()), "Wheels Lights");
    EXPECT_EQ(car->GetProgress(), 0);
    Own({"Wheels"});
    EXPECT_EQ(Names(car->AvailablePartsAsTasks()), "Lights");
    EXPECT_EQ(car->GetProgress(), 25);
    EXPECT_EQ(car->GetProgressState().progress(), 0.25f);
    EXPECT_EQ(car->GetProgressState().Progress(2), 0) << "never less than nothing";
    Own({"Lights"});
    EXPECT_EQ(Names(car->AvailablePartsAsTasks()), "Doors") << "the roof waits for the doors, not for the frame";
    Own({"Doors", "Roof"});
    EXPECT_EQ(Names(car->AvailablePartsAsTasks()), "");
    EXPECT_EQ(car->GetProgress(), 100);
}

TEST_F(CarModelTest, ThePlayersWorkIsThereAfterARestart) {
    const std::string parts = R"(
  OldWheels
    .CarModelPart partInfo={"isDefault":true,"hideWhenAnyActive":["Wheels"]}
  Wheels
    .CarModelPart
    Left
      Plain_variant
        .SubpartVariant info={"groupName":"Rims"}
      Sporty_variant
        .SubpartVariant info={"groupName":"Rims"}
  Caps
    .CarModelPart partInfo={"hideWhenNotActive":["Wheels"]})";
    Build(parts);
    EXPECT_EQ(Shown(), "OldWheels");
    Own({"Caps"});
    EXPECT_EQ(Shown(), "OldWheels") << "caps need wheels";
    Own({"Wheels"});
    car->modelInfo.GetVariantGroup("Rims")->SetSelectedVariationIndex(1);
    car->modelInfo.GetVariantGroup("Rims")->SetSelectedColorIndex(1, 2);
    game->Step();

    Restart();
    car = nullptr;
    Build(parts);
    EXPECT_EQ(Shown(), "Wheels Caps");
    EXPECT_FALSE(FindObject("Left/Plain_variant"));
    EXPECT_TRUE(FindObject("Left/Sporty_variant"));
    EXPECT_EQ(car->modelInfo.GetVariantGroup("Rims")->selectedColorIndex(1), 2);
    EXPECT_EQ(car->modelInfo.GetVariantGroup("Rims")->selectedColorIndex(0), 0) << "each look has a colour of its own";

    car->modelInfo.GetVariantGroup("Rims")->SetSelectedVariationIndex(7);
    car->RefreshVisibilityOnParts();
    EXPECT_TRUE(FindObject("Left/Plain_variant")) << "a look that is no longer there falls back to the first";

    RoomsBackend::instance()->Reset();
    car->SetPassed(true);
    Build(parts);
    EXPECT_EQ(Shown(), "Wheels Caps") << "a finished car has everything";
}

TEST_F(CarModelTest, PiecesComeInOneAfterAnotherAndEndInTheirSeats) {
    Build(R"(
  Lights
    .CarModelPart partInfo={"animType":"MoveOffset","delaySubpartAnimation":0.2}
    Left at=1,0,0
      .CarModelSubpart subpartInfo={"offset":[0,0,2]}
    Right at=2,0,0
      .CarModelSubpart subpartInfo={"offset":[0,0,2]})");
    Own({"Lights"});
    Routine fitting = Part("Lights").AnimateIn({});
    fitting.Step();
    const Ref<Object> left = FindObject("Lights/Left"), right = FindObject("Lights/Right", true);
    EXPECT_GT(left->LocalPosition().z, 1);
    EXPECT_FALSE(right->IsActive());
    ASSERT_TRUE(game->RunUntil([&] { return !fitting.Step(); }, 5));
    EXPECT_EQ(left->LocalPosition(), Vec3(1, 0, 0));
    EXPECT_EQ(right->LocalPosition(), Vec3(2, 0, 0));
    EXPECT_TRUE(right->IsActive());
}

TEST_F(CarModelTest, AFingerFindsWhatIsSeenFirst) {
    Build(R"(
  Body
    Shell
  Doors
    Left at=0,0,-2
    Knob at=3,0,0
      Knob_collider)");
    Mesh wall;
    wall.Quad({{-1, -1}, {2, 2}}, {0, 0}, {1, 1}, 0);
    for (const char* name : {"Body/Shell", "Doors/Left", "Knob_collider"})
        FindObject(name, true)->Add<MeshRenderer>()->model = Make<Model>(wall);
    car->InitPhysics();
    car->InitForRuntime();
    car->GetObject().SetPosition({0, 5, 0});
    const auto hit = [&](float x) {
        const auto found = car->colliders->Raycast({{x, 5, -10}, {0, 0, 1}});
        return found ? found->part->Name() + "/" + found->subpart->Name() : "nothing";
    };
    EXPECT_EQ(hit(0), "nothing") << "nothing is owned";
    Own({"Body"});
    EXPECT_EQ(hit(0), "Body/Shell");
    Own({"Doors"});
    EXPECT_EQ(hit(0), "Doors/Left");
    EXPECT_EQ(hit(3), "Doors/Knob") << "a small thing with a larger place to touch";
    EXPECT_EQ(hit(1.5f), "nothing");
    car->explodeAnimation.Init(*car);
    car->explodeAnimation.SetTimeTo(1);
    EXPECT_EQ(hit(0), "nothing") << "while the car is taken apart";
}

TEST_F(CarModelTest, TheSliderRestsWhereAGroupHasArrived) {
    Build(R"(
  A
    .CarModelPart partInfo={"explodeGroupIndex":0}
    A
  B
    .CarModelPart partInfo={"explodeGroupIndex":1}
    B
  C
    .CarModelPart partInfo={"explodeGroupIndex":2}
    C
  D
    .CarModelPart partInfo={"explodeGroupIndex":3}
    D
  Frame
    .CarModelPart partInfo={"isDefault":true,"suspendExploding":true})");
    EXPECT_FALSE(car->explodeAnimation.hasParts());
    EXPECT_EQ(car->explodeAnimation.ClosestFullTime(0.4f, 1), 0);
    Own({"A", "B", "C", "D"});
    car->InitExplodeAnimation();
    struct {
        float time, change, rest;
    } const cases[] = {{0.30f, 1, 0.5f},  {0.27f, 1, 0.25f}, {0.27f, -1, 0.25f},
                       {0.49f, -1, 0.5f}, {1, 1, 1},         {0, -1, 0}};
    for (const auto& one : cases)
        EXPECT_FLOAT_EQ(car->explodeAnimation.ClosestFullTime(one.time, one.change), one.rest) << one.time;
    car->explodeAnimation.SetTimeTo(0.375f);
    const float all = FindObject("D/D")->LocalPosition().y;
    EXPECT_GT(all, 0);
    EXPECT_FLOAT_EQ(FindObject("C/C")->LocalPosition().y, all / 2);
    EXPECT_EQ(FindObject("B/B")->LocalPosition().y, 0);
}

TEST_F(CarModelTest, ADoorSwingsOpenAndShutAroundItsHinge) {
    Build(R"(
  Doors
    .CarModelPart partInfo={"isDefault":true}
    Left
      .CarModelSubpart subpartInfo={"hinge":"Left_hinge"}
      Panel_variant at=1,0,0
      Left_hinge
        .PartHinge rotateSettings={"axis":[0,1,0],"outAngle":60} showWenOn=["Lamp"]
      Lamp active=false)");
    const auto hinge = FindFirst<PartHinge>();
    const Ref<Object> panel = FindObject("Panel_variant");
    hinge->DoOpen();
    game->Run(0.25f);
    EXPECT_TRUE(hinge->isOn);
    EXPECT_NEAR(panel->Position().x, std::cos(glm::radians(30.f)), 0.05f);
    hinge->ChangeRotation();  // not before it has arrived
    game->Run(0.4f);
    EXPECT_TRUE(hinge->isOpen && !hinge->isOn);
    EXPECT_TRUE(FindObject("Lamp"));
    EXPECT_NEAR(panel->Position().x, 0.5f, 1e-4f);
    hinge->DoOpen();  // is open
    hinge->DoClose();
    car->SetActive(false);  // nobody looks any more
    EXPECT_NEAR(panel->Position().x, 1, 1e-4f);
    EXPECT_FALSE(hinge->isOn);
}

TEST_F(CarModelTest, GeometryComesFromWhereItWasMade) {
    const Ref<Object> root = World::Current().BuildLayout(*Layout::Parse(R"(Root
  .GeometryConnectorSettings links=[{"name":"Van","rootObject":"Source","positionRelativeToRoot":true,"offset":[0,1,0]}]
  Source at=50,0,0 active=false
    Front
      Lamp at=2,0,0
        Glass
    Rear
      Lamp at=-2,0,0 active=false
  ByPath
    .ChangeMaterialCreation connections=[{"path":"[Van]/Rear/Lamp"},{"path":"[Van]/Lamp"},{"path":"[Bus]Lamp"}]
  ByName
    .PartTemplate path="[Van]Lamp")",
                                                                         "test"),
                                                          nullptr);
    ASSERT_EQ(root->Find("ByPath")->Children().size(), 1u) << "the other two lead nowhere";
    EXPECT_EQ(root->Find("ByPath/Lamp")->Position(), Vec3(-2, 1, 0));
    EXPECT_TRUE(FindObject("ByPath/Lamp")) << "a copy is seen although its source is not";
    EXPECT_EQ(root->Find("ByName/Glass")->Position(), Vec3(2, 1, 0)) << "the first of that name gave its children";
    const auto byName = root->GetInChildren<PartTemplate>();
    byName->path = "[Van]/Front/Lamp";
    EXPECT_EQ(byName->linkName(), "Van");

    const auto links = root->Get<GeometryConnectorSettings>();
    EXPECT_EQ(links->GetLinkedObject("[Van]/"), root->Find("Source"));
    links->SetAllLinksActive(true);
    EXPECT_TRUE(FindObject("Source"));
    links->HideAllLinks();
    root->GetInChildren<GeometryConnector>()->ClearLoaded();
    EXPECT_TRUE(!FindObject("Source") && root->Find("ByPath")->Children().empty());
}

TEST_F(CarModelTest, WhatIsSeenDependsOnOtherParts) {
    Build(R"(
  Wheels
    .CarModelPart
  Roof
    .CarModelPart partInfo={"groupIndex":1}
  Ladder
    .CarModelPart partInfo={"isDefault":true,"showOnlyWhenUnlocked":["Roof"],"hideWhenAnyShowing":["Roof"]}
    Switch
      Switch_hinge
        .PartHinge movementType=None conditionalOnList=[{"turnOnWhenOwned":["Wheels"],"transforms":["Lamp"]}]
      Lamp active=false)");
    const auto hinge = car->hinges.at(0);
    const Ref<Object> lamp = FindObject("Lamp", true);
    hinge->DoOpen();
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(lamp->IsActiveSelf());
    Own({"Wheels"});
    hinge->DoClose();
    hinge->DoOpen();
    EXPECT_EQ(Shown(), "Wheels Ladder");
    EXPECT_TRUE(lamp->IsActive());
    Own({"Roof"});
    EXPECT_EQ(Shown(), "Wheels Roof");
}

TEST_F(CarModelTest, APieceTurnsAndDrawsInItsNutsByItself) {
    Build(R"(
  Front
    .CarModelPart partInfo={"isDefault":true}
    Flap
      .CarModelSubpart subpartInfo={"offset":[0,0,1],"rotateSettings":{"enabled":true,"outAngle":40}}
      1_nut at=1,0,0
      2_nut at=2,0,0
    Badge
      Badge_variant_handle)");
    EXPECT_EQ(Names(Part("Front").subpartsWithVariantHandles()), "Badge");
    ASSERT_EQ(Names(Part("Front").subpartsWithInteraction()), "Flap");
    CarModelSubpart& flap = *Part("Front").subparts[0];

    flap.Start(flap.ShowNutAnimations());
    game->Run(0.75f);
    const auto nuts = FindAll<CarNut>();
    ASSERT_EQ(nuts.size(), 2u);
    EXPECT_EQ(nuts[0]->Position(), Vec3(1, 0, 0));
    EXPECT_GT(nuts[1]->Position().z, 0) << "the second is on its way";
    game->Run(0.5f);
    EXPECT_TRUE(FindAll<CarNut>().empty());

    for (const float angle : {40.f, 0.f}) {
        flap.ChangeRotation();
        game->Run(CarModelSubpart::settings().openDuration + 0.1f);
        EXPECT_NEAR(flap.GetObject().LocalAngles().y, angle, 0.01f);
    }
}

TEST_F(CarModelTest, AVariationBringsItsMaterialAndOnlyMarkedMeshesHaveTags) {
    Build(R"(
  Wheels
    .CarModelPart partInfo={"isDefault":true}
    Left
      .MarkMeshMaterialsWithTag tags=[{"selector":"chrome","tag":"rim"}] ignorePaths=["Left/Valve"]
      .MaterialChangeVariation config={"variantIndex":1,"materialToApply":"cream","groupName":"Rims"}
      Rim
      Valve)");
    const Ref<Material> chrome = Assets::Get<Material>("chrome"), cream = Assets::Get<Material>("cream");
    for (const char* name : {"Left/Rim", "Left/Valve"})
        FindObject(name)->Add<MeshRenderer>()->model = Make<Model>(Mesh(), std::vector<Model::Section>{{0, 0, chrome}});
    CarModelSubpart& wheel = *Part("Wheels").subparts[0];
    const auto tags = MarkMeshMaterialsWithTag::TagsOf(wheel.GetObject());
    ASSERT_EQ(tags.size(), 1u);
    const ChangeColor colors{{{.changesByTag = {{.tagName = "rim"}}}}};
    EXPECT_TRUE(colors.HasCustomizationForTag(tags[0].tagName) && !colors.HasCustomizationForTag("chrome"));

    wheel.Get<MaterialChangeVariation>()->Apply();
    const MeshRenderer& rim = *tags[0].meshRenderer;
    wheel.ApplyVariantModification(0, true);
    EXPECT_EQ(rim.MaterialAt(0), chrome);
    wheel.ApplyVariantModification(1, true);
    EXPECT_EQ(rim.MaterialAt(0), cream);
    car->modelInfo.GetVariantGroup("Rims")->SetSelectedVariationIndex(1);
    car->RefreshVariations();
    EXPECT_FALSE(rim.MaterialAt(0) == cream) << "in the game it gets a copy, which may be tinted";
    EXPECT_EQ(rim.MaterialAt(0)->values.GetColor("base"), cream->values.GetColor("base"));
}
