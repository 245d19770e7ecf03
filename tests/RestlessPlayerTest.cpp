// For a hunt by hand, other seeds and longer sessions: RESTLESS_SEED=7 RESTLESS_STEPS=5000 ./test Restless
#include "tests/RestlessPlayer.h"

#include <cstdlib>

#include "engine/app/DrawUnseen.h"
#include "engine/services/Http.h"
#include "engine/services/RemoteValues.h"
#include "game/garage/cars/CarsDB.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;
using namespace Match3Core;

namespace {

// A state to begin from. Most rows give their values by position, so the order of the fields
// counts; a row that stops early gets no remote values and 20 frames a second.
struct Session {
    const char* name;
    int seed;
    int level;
    size_t finishedCars;
    int money;  // coins, and as many stars
    std::map<std::string, std::string, std::less<>> remoteValues = {};
    int framesPerSecond = 20;
};
// GoogleTest makes this text part of the test's name, so the session names have to be unique and
// may hold only letters, digits and underscores.
void PrintTo(const Session& session, std::ostream* out) { *out << session.name; }

const Session sessions[] = {
    {"NewSave", 1, 1, 0, 0},
    {"FirstCar", 2, 9, 0, 3000},
    {"EventsOpening", 3, 39, 2, 500},
    {"LateAndPoor", 4, 120, 4, 0},
    {.name = "LateAndRich", .seed = 5, .level = 250, .finishedCars = 5, .money = 90000, .framesPerSecond = 15},
    {"AllDone", 6, 2000, 1000, 20000},
    {"OlderStore", 7, 39, 2, 3000, {{"ADSCONFIG_V26", "3"}, {"ADSCONFIG_V25", "3"}, {"ADS_CONFIG", "5"}}},
    {"OtherGroups",
     8,
     45,
     1,
     3000,
     {{"ADSCONFIG_V26", "1"},
      {"NEWBIE_TYPE", "1"},
      {"ABCONFIG_V27", "1"},
      {"CARINDEXGROUP", "1"},
      {"SHOW_COIN_ICON", "1"}}},
};

// An unset variable gives `otherwise`. Text that is no number gives 0, as atoi does, so such a
// step count would play nothing.
int FromEnvironment(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

/// Ends the level that is being played, which chance would hardly ever do.
bool EndLevel(void (LevelScreen::*how)()) {
    const Match3Logic* logic = Match3Logic::Instance();
    // False tells the player that this whim was not possible just now. During a guide, or while no
    // move is allowed, the level is left as it is.
    if (!LevelScreen::Instance() || !logic || !logic->isUserCanPlay || logic->isGuiding) return false;
    if (!GameModule::UI->IsClose(UIGroupType::Normal)) return false;
    (*LevelScreen::Instance().*how)();
    return true;
}

struct Restless : HomeFixture, testing::WithParamInterface<Session> {
    /// Purchases are reported to a server, and it is an error when that cannot be reached.
    void GoOnline() {
        // The answers are set on the services the game has at this moment, so this is called again
        // after a restart.
        Local<LocalHttp>(game->services->http).answer = {200, R"({"success": true})", ""};
        Local<LocalRemoteValues>(game->services->remoteValues).values = GetParam().remoteValues;
    }

    void MakeSave(const Session& session) {
        UserDataManager::Instance()->GetService().level = session.level;
        UserDataManager::Instance()->Save();
        auto& wallet = QzPlayerSettings::instance()->walletManager;
        wallet.SetCurrency(CurrencyType::coins, session.money);
        wallet.SetCurrency(CurrencyType::diamonds, session.money);
        const auto& cars = CarsDB::instance()->carsList;
        // A count beyond the list means every car: with 1000 the loop finishes them all and the
        // last room is selected. With 2, rooms 0 and 1 are passed and room 2 is selected.
        const size_t finished = std::min(session.finishedCars, cars.size());
        for (size_t i = 0; i < finished; ++i) {
            const auto room = cars[i].roomAccessor();
            for (const auto& part : cars[i].carParts.parts) room.GetVisualObject(part.partName).SetOwned(true);
            room.SetPassed(true);
        }
        RoomsBackend::Instance()->SetSelectedRoomIndex(int(std::min(finished, cars.size() - 1)));
    }
};

}  // namespace

TEST_P(Restless, PlayerMeetsNoErrorAndAlwaysFindsAWayOn) {
    const Session& session = GetParam();
    // The save has to be written before the game boots, so that the start finds it.
    if (session.level > 1) MakeSave(session);
    GoOnline();
    ASSERT_TRUE(Boot(true));

    Reach::framesPerSecond = session.framesPerSecond;
    // The sessions' own seeds are below 100, so two sessions never share one: RESTLESS_SEED=7
    // turns seed 3 into 703.
    const int seed = session.seed + 100 * FromEnvironment("RESTLESS_SEED", 0);
    RestlessPlayer player(seed, [this] {
        Restart();
        GoOnline();
        game->world->LoadScene("Boot");
    });
    player.AddWhim("wins the level", 10, [] { return EndLevel(&LevelScreen::WinNow); });
    player.AddWhim("uses up the moves", 4, [] { return EndLevel(&LevelScreen::LoseNow); });

    for (int steps = FromEnvironment("RESTLESS_STEPS", 600); steps > 0; --steps) {
        ASSERT_TRUE(player.Step()) << "There is no way on. " << player.LastSteps();
        // Drawing comes before the look at the errors, so what it reports appears with the steps
        // that led to it.
        engine::DrawUnseen();
        ASSERT_THAT(errors.Unexpected(), testing::IsEmpty()) << player.LastSteps();
    }
    // A run without errors says little if the player went round in one corner, so more than 25
    // different paths must have been tried.
    EXPECT_GT(player.ThingsTried(), 25u) << "The player saw little of the game. " << player.LastSteps();
}

INSTANTIATE_TEST_SUITE_P(Saves, Restless, testing::ValuesIn(sessions), testing::PrintToStringParamName());
