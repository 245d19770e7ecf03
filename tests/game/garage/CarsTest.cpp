#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

struct CarsTest : GameFixture {
    static RoomsBackend& Rooms() { return *RoomsBackend::instance(); }
    static CarsDB& Cars() { return *CarsDB::instance(); }
};

}  // namespace

TEST_F(CarsTest, ProgressSurvivesARestartAndFollowsTheAccount) {
    const auto door = Rooms().GetRoom("Pip").GetVisualObject("Doors");
    EXPECT_FALSE(door.isOwned());
    door.SetOwned(true);
    Rooms().GetRoom("Pip").GetVariantGroup("Rims").SetSelectedVariationIndex(2);
    Rooms().SetSelectedRoomIndex(1);
    game->Step();
    const std::string copy = *Rooms().GetModelToSave();

    Restart();
    EXPECT_TRUE(door.isOwned());
    EXPECT_EQ(Rooms().GetRoom("Pip").GetVariantGroup("Rims").selectedVariationIndex(), 2);
    EXPECT_EQ(Rooms().selectedRoomIndex(), 1);

    Restart("other device");
    Rooms().GetRoom("Pip").SetPassed(true);
    EXPECT_FALSE(Rooms().LoadModelFromCloud("\xff\xff no such record"));
    EXPECT_TRUE(Rooms().GetRoom("Pip").isPassed()) << "a copy that cannot be read changes nothing";
    EXPECT_TRUE(Rooms().LoadModelFromCloud(copy));
    EXPECT_TRUE(door.isOwned()) << "handles see what has come in behind them";
    EXPECT_FALSE(Rooms().GetRoom("Pip").isPassed());
}

TEST_F(CarsTest, CarsOpenOneAfterTheOther) {
    auto& cars = Cars().carsList;
    while (cars.size() < 4) cars.push_back({.name = "Car" + std::to_string(cars.size())});
    cars.resize(4);
    const auto open = [&] {
        std::string seen;
        for (const auto& car : cars) seen += car.isPassed() ? 'P' : car.isOpen() ? 'o' : '-';
        return seen;
    };
    EXPECT_EQ(open(), "o---");
    cars[0].roomAccessor().SetPassed(true);
    EXPECT_EQ(open(), "Po--");
    EXPECT_EQ(Cars().FixingCar(), &cars[1]);
    EXPECT_EQ(Cars().NextCar(&cars[3]), nullptr);
    for (const auto& [index, car] : std::map<int, int>{{-3, 0}, {2, 2}, {9, 3}}) {
        Rooms().SetSelectedRoomIndex(index);
        EXPECT_EQ(Cars().Active(), &cars[size_t(car)]);
    }

    // Earlier builds let cars be finished in any order: once, the finished ones are moved to the front.
    cars[3].roomAccessor().SetPassed(true);
    cars[2].roomAccessor().GetVisualObject("Doors").SetOwned(true);
    Cars().CarSequenceCheck();
    EXPECT_EQ(open(), "PPo-");
    EXPECT_FALSE(cars[2].roomAccessor().IsOwned("Doors"));
    cars[3].roomAccessor().SetPassed(true);
    Cars().CarSequenceCheck();
    EXPECT_EQ(open(), "PPoP");
}

/// What designers write must let the player come to the end: there is always something to buy, and it has a price.
TEST_F(CarsTest, EveryCarCanBeRestored) {
    for (CarsDB::Car& car : Cars().carsList) {
        SCOPED_TRACE(car.name);
        Tasks::Run(Cars().Load(&car));
        ASSERT_TRUE(game->RunUntil([&] { return car.isSceneLoaded(); }, 5));
        const Ref<CarModel> model = car.sceneBehaviour->carModel;
        ASSERT_EQ(model->Name(), car.name);
        model->InitForRuntime();
        EXPECT_FALSE(model->isPassed());
        int bought = 0;
        std::set<int> ids;
        while (!model->GetProgressState().isPassed()) {
            const auto parts = model->AvailablePartsAsTasks();
            const auto part = std::ranges::find_if(parts, [](const auto& part) {
                return std::ranges::all_of(part->partInfo.mustBuildFirst,
                                           [](const auto& first) { return first->shouldShow(); });
            });
            ASSERT_NE(part, parts.end()) << "nothing to buy after " << bought << " parts";
            const CarPartInfo& info = (*part)->partInfo;
            EXPECT_GT(car.GetRealPrice(info.partId), 0) << info.name;
            EXPECT_TRUE(ids.insert(info.partId).second) << info.name << " has the number of another part";
            EXPECT_TRUE(info.cameraName.empty() || car.sceneBehaviour->camera->GetCarCamera(info.cameraName))
                << info.name << ": " << info.cameraName;
            info.SetOwned(true);
            model->RefreshVisibilityOnParts();
            EXPECT_TRUE((*part)->shouldShow()) << info.name;
            ++bought;
        }
        EXPECT_GE(bought, 5);
    }
}
