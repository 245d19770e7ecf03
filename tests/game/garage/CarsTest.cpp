/*
 * Checks the cars from the saved record to the finished scene: what is kept and copied between
 * devices, the order in which they open, what their parts cost and how a downloaded one is
 * accepted. Progress lives in RoomsBackend and the catalogue in CarsDB; the tests change both in
 * place through references, so a change is seen by the game code at once. Two tests read the
 * game's real models and levels and hold them to limits, so they can fail through a change of data
 * alone.
 */
#include "engine/render/ModelTree.h"
#include "engine/services/Http.h"
#include "engine/services/Services.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/engine/services/LoopbackServer.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

struct CarsTest : GameFixture {
    static RoomsBackend& Rooms() { return *RoomsBackend::instance(); }
    static CarsDB& Cars() { return *CarsDB::instance(); }
};

}  // namespace

TEST_F(CarsTest, ProgressSurvivesARestartAndFollowsTheAccount) {
    // This handle is used again after the restart and must then find the same record.
    const auto door = Rooms().GetRoom("Pip").GetVisualObject("Doors");
    EXPECT_FALSE(door.isOwned());
    door.SetOwned(true);
    Rooms().GetRoom("Pip").GetVariantGroup("Rims").SetSelectedVariationIndex(2);
    Rooms().SetSelectedRoomIndex(1);
    game->Step();
    // A copy of its own, since the model it comes from is replaced by the restarts.
    const std::string copy = *Rooms().GetModelToSave();

    Restart();
    EXPECT_TRUE(door.isOwned());
    EXPECT_EQ(Rooms().GetRoom("Pip").GetVariantGroup("Rims").selectedVariationIndex(), 2);
    EXPECT_EQ(Rooms().selectedRoomIndex(), 1);

    Restart("other device");
    // Makes this device differ from the copy, to show first that a bad copy leaves the mark alone
    // and later that a good one replaces it.
    Rooms().GetRoom("Pip").SetPassed(true);
    EXPECT_FALSE(Rooms().LoadModelFromCloud("\xff\xff no such record"));
    EXPECT_TRUE(Rooms().GetRoom("Pip").isPassed()) << "a copy that cannot be read changes nothing";
    const auto other = Rooms().GetRoom("Pip").GetVisualObject("Wheels");  // where the copy has the doors
    EXPECT_TRUE(Rooms().LoadModelFromCloud(copy));
    // The doors are owned in the copy. A handle that went on by position would now report them as
    // wheels, so it has to say that it is out of date.
    EXPECT_TRUE(other.needsToBeRenewed());
    EXPECT_FALSE(other.isOwned()) << "an old handle reaches no wrong record";
    // The renewed accessor looks in the loaded model and finds the doors there.
    EXPECT_TRUE(other.roomAccessor.CreateRenewedAccessor().IsOwned("Doors"));
    EXPECT_FALSE(Rooms().GetRoom("Pip").isPassed());
}

TEST_F(CarsTest, TheButtonsOfDoorsSitAtTheDoors) {
    int found = 0;
    for (const auto& car : Cars().carsList) {
        const Ref<ModelTree> tree = ModelTree::Load("cars/" + car.name);
        ASSERT_TRUE(tree) << car.name;
        for (const auto& knob : tree->nodes) {
            if (knob.name != "Knob") continue;
            // The knob's grandparent in the tree is the door that it belongs to.
            const auto& door = tree->nodes[size_t(tree->nodes[size_t(knob.parent)].parent)];
            const Mesh& mesh = door.model->Geometry();
            // The distance to the nearest vertex that the mesh uses. It starts so high that a door
            // without geometry fails.
            float away = 1e6f;
            for (const uint32_t i : mesh.indices)
                away = std::min(away, glm::distance(mesh.vertices[i].position, knob.position));
            EXPECT_LT(away, 0.8f) << car.name << "'s " << door.name;
            ++found;
        }
    }
    // Without this, the test would also pass if no model had a knob.
    EXPECT_GT(found, 20);
}

TEST_F(CarsTest, CarsOpenOneAfterTheOther) {
    auto& cars = Cars().carsList;
    while (cars.size() < 4) cars.push_back({.name = "Car" + std::to_string(cars.size())});
    // Exactly four cars, whatever the catalogue holds. The pointers compared below stay valid
    // because the list no longer changes its size.
    cars.resize(4);
    // One letter per car: P for passed, o for open, a dash for locked. Passed is asked first, so a
    // finished car never shows as merely open.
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
    // A selected index outside the list is brought to its nearest end: -3 gives the first car and
    // 9 the last.
    for (const auto& [index, car] : std::map<int, int>{{-3, 0}, {2, 2}, {9, 3}}) {
        Rooms().SetSelectedRoomIndex(index);
        EXPECT_EQ(Cars().Active(), &cars[size_t(car)]);
    }

    // Earlier builds let cars be finished in any order: once, the finished ones are moved to the front.
    cars[3].roomAccessor().SetPassed(true);
    // Work begun on a car that is not finished; the move clears it.
    cars[2].roomAccessor().GetVisualObject("Doors").SetOwned(true);
    Cars().CarSequenceCheck();
    // Cars 0 and 3 were finished, two in all, so now the first two are and the third is next.
    EXPECT_EQ(open(), "PPo-");
    EXPECT_FALSE(cars[2].roomAccessor().IsOwned("Doors"));
    // The same disorder once more. It stays, because the move is made only once.
    cars[3].roomAccessor().SetPassed(true);
    Cars().CarSequenceCheck();
    EXPECT_EQ(open(), "PPoP");
}

// With no gap before the finished cars there is nothing to move, and the parts of the car in work
// must survive.
TEST_F(CarsTest, TheRepairLeavesAnIntactOrderAlone) {
    Cars().carsList[0].roomAccessor().SetPassed(true);
    Cars().carsList[1].roomAccessor().GetVisualObject("Doors").SetOwned(true);
    Cars().CarSequenceCheck();
    EXPECT_TRUE(Cars().carsList[1].roomAccessor().IsOwned("Doors"));
}

TEST_F(CarsTest, TheCarsLastAsLongAsTheLevels) {
    // Entry n holds the stars of the first n levels together, hence the 0 at the front.
    std::vector<int> paidUpTo{0};  // a level, when nothing is doubled
    for (int level = 1; level <= 300; ++level) {
        Match3Core::GameWinConfig& win = *Match3Core::GameWinConfig::Instance();
        // Calculate leaves its result in the shared instance, so it is read before the next level
        // is calculated.
        win.Calculate({.difficulty = Match3Core::LevelFile::Load(level)->hard});
        paidUpTo.push_back(paidUpTo.back() + win.RewardStars);
    }
    // The first level at which the sum reaches the stars. With sums of 0, 1, 2 and 4, three stars
    // are paid by level 3. More stars than all levels give yields 301.
    const auto levelThatPays = [&](int stars) { return std::ranges::lower_bound(paidUpTo, stars) - paidUpTo.begin(); };
    // A whole number, rounded down, which makes the limit on prices slightly stricter.
    const int starsOfALevel = paidUpTo.back() / 300;
    int stars = 0;
    for (const CarsDB::Car& car : Cars().carsList) {
        stars += car.carParts.Total();
        for (const auto& part : car.carParts.parts) EXPECT_LE(part.partPrice, 4 * starsOfALevel) << part.partName;
    }
    // The first car must be paid for by level 11 to 13, and all cars together by level 280 to 300.
    EXPECT_NEAR(levelThatPays(Cars().carsList[0].carParts.Total()), 12, 1);
    EXPECT_NEAR(levelThatPays(stars), 290, 10);
}

TEST_F(CarsTest, ADownloadedCarIsCheckedAndKept) {
    // Builds a tar archive with one file: a header of 512 bytes with the name at 0, the size in
    // octal at 124 and the type at 156. The 23 bytes of the good scene are written as 00000000027.
    // Content and zeros make 1536 bytes, one block of data and two that end the archive, so the
    // content must fit into 512.
    const auto archive = [](const std::string& name, const std::string& content) {
        std::string header(512, '\0');
        header.replace(0, name.size(), name).replace(124, 11, fmt::format("{:011o}", content.size()))[156] = '0';
        return header + content + std::string(1536 - content.size(), '\0');
    };
    const std::string good = archive("scenes/cars/Guest.layout", "GuestScene\n  .CarScene\n"),
                      sly = archive("scenes/../../Sly.layout", "Sly\n");
    LoopbackServer server;
    game->services->http = std::make_unique<CurlHttp>();
    CarsDB::Car& car = Cars().carsList.back();
    car.sceneName.clear();
    // Both addresses lead to the local server, so the platform makes no difference.
    car.assetBundleURLAndroid = car.assetBundleURLOSX = server.Url("/car");
    // Sets the server's answer and the digest the catalogue expects, then loads the car and tells
    // whether its scene is there.
    const auto loads = [&](LoopbackServer::Answer answer, const std::string& expected) {
        server.On("/car", std::move(answer));
        car.assetBundleSha256 = ToHex(Sha256(expected));
        std::ranges::transform(car.assetBundleSha256, car.assetBundleSha256.begin(),
                               [](char c) { return std::tolower(c); });
        // The load works on this local request, so the function must not return before it is done.
        CarsDB::LoadCarRequest request{&car};
        Tasks::Run(Cars().Load(request));
        // Server and game share the thread: the game takes a step each time the server asks
        // whether to go on.
        EXPECT_TRUE(server.ServeUntil([&] {
            game->Step();
            return request.isDone;
        }));
        // A load ends either with an error or with a scene, never with both or neither.
        EXPECT_NE(request.isError, car.isSceneLoaded());
        return car.isSceneLoaded();
    };
    EXPECT_FALSE(loads({.status = 500, .body = good}, good));
    EXPECT_FALSE(loads({.body = good + "more"}, good)) << "it is not what the catalogue knows";
    // The digest matches here, so only the path inside the archive can be the reason for refusing
    // it.
    EXPECT_FALSE(loads({.body = sly}, sly)) << "no file leaves its folder";
    EXPECT_TRUE(loads({.body = good}, good));
    EXPECT_TRUE(loads({.status = 500}, good)) << "it is on the device";
    // Five loads, four requests: the last one was served from the device.
    EXPECT_EQ(server.Hits("/car"), 4);
}
