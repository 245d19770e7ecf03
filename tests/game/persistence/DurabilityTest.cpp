/*
 * Checks that saved progress survives a killed process, damaged files and a restart. Play puts one
 * number into the wallet, the inventory and the quest, and Found reads the three back, so unequal
 * numbers show records from different frames. Found reads the singletons while it is constructed,
 * so it has to be made after the game it is to check. Tests that damage files drop the running
 * game first, then start a new one on the damaged directory.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

/// Writes the same number into every record.
void Play(int n) {
    QzPlayerSettings::instance()->walletManager.SetCurrency(CurrencyType::coins, n);
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, n);
    auto& quest = GameModelManager::GetGameModel().questModel;
    // The model may have no quest yet; Found counts that as 0.
    if (!quest) quest = std::make_shared<QuestModel>();
    quest->currentProgress = n;
    GameModelManager::Save();
}

struct Found {
    int64_t coins = QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins);
    int64_t hammers = PlayerInventory::instance()->OwnedCount(PowerupType::Hammer);
    int64_t quest =
        GameModelManager::GetGameModel().questModel ? GameModelManager::GetGameModel().questModel->currentProgress : 0;

    std::string Text() const { return fmt::format("{} {} {}", coins, hammers, quest); }
};

void Damage(const fs::path& file) {
    std::ofstream(file, std::ios::binary | std::ios::trunc) << "\xFF\xFFnot what it was";
}

}  // namespace

struct Durability : GameFixture {};

TEST_F(Durability, AKilledGameKeepsWhatItHadSaved) {
    for (int round = 0; round < 10; ++round) {
        game.reset();
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            close(reports[0]);  // or it would outlive a test that is broken off
            game = NewGame("device");
            for (int n = 1 + 1000 * round;; ++n) {
                // The number is reported only after Step has returned, so the parent may demand
                // whatever number it reads from the pipe.
                Play(n);
                game->Step();
                (void)!write(reports[1], &n, sizeof n);
            }
        }
        // If the parent kept its own writing end open, the loop below would never see the end of
        // the pipe and would hang after the child's death.
        close(reports[1]);
        int saved = 0;
        (void)!read(reports[0], &saved, sizeof saved);
        // The first report is in, so something is saved. The varying delay then moves the kill to
        // other moments, such as 65 microseconds in round 5 (3065 % 3000).
        usleep(static_cast<useconds_t>(613 * round % 3000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Empties the pipe, whose contents outlive the writer; the last number is the newest one
        // confirmed.
        for (int n; read(reports[0], &n, sizeof n) == sizeof n;) saved = n;
        close(reports[0]);

        game = NewGame("device");
        const Found found;
        // More than `saved` is fine: the child can die between saving a number and reporting it.
        EXPECT_GE(found.coins, saved);
        EXPECT_EQ(found.hammers, found.coins) << "all records are of the same frame";
        EXPECT_EQ(found.quest, found.coins);
    }
}

TEST_F(Durability, AnyOneDamagedFileCostsNothing) {
    Play(77);
    game.reset();
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(Saves())) {
        if (entry.is_regular_file()) files.push_back(entry.path().filename());
    }
    // Guards the loop, which would pass without checking anything on an empty list.
    EXPECT_GE(files.size(), 8u);
    for (const fs::path& file : files) {
        const fs::path copy = folder.path / ("copy of " + file.string());
        fs::copy(Saves(), copy, fs::copy_options::recursive);
        Damage(copy / file);
        game = NewGame(copy.filename());
        EXPECT_EQ(Found().Text(), "77 77 77") << file;
        game.reset();
    }
}

TEST_F(Durability, ADamagedRecordCostsAtMostItself) {
    Play(77);
    game.reset();
    // Both the record and its sealed companion are ruined, since the test above expects one
    // damaged file alone to lose nothing.
    for (const char* lost : {"preferences.txt", "preferences.txt.sealed"}) Damage(Saves() / lost);
    for (const char* lost : {"playerInventory.bytes", "playerInventory.bytes.sealed"}) Damage(Saves() / lost);
    game = NewGame("device");
    EXPECT_EQ(Found().Text(), "77 0 77");
    EXPECT_TRUE(fs::exists(Saves() / "playerInventory.bytes.unreadable")) << "kept for whoever may mend it";
}

TEST_F(Durability, FilesOfAnEarlierBuildLoad) {
    game.reset();
    fs::create_directories(Saves() / "earlier");
    std::ofstream(Saves() / "earlier/player.bytes", std::ios::binary) << std::string("\x48\x2A\x50\x05\xD0\x02\x03", 7);
    game = NewGame("device/earlier");
    EXPECT_EQ(QzPlayerSettings::instance()->model.coins, 42);
    EXPECT_EQ(QzPlayerSettings::instance()->model.stars, 5);
}

TEST_F(Durability, TenThousandChangesAreOneWrite) {
    Play(1);
    game->Step();
    // last_write_time throws when the file is missing, so a first Play and Step come before it.
    const auto written = [&] { return fs::last_write_time(Saves() / "player.bytes"); };
    const auto before = written();
    for (int i = 0; i < 10000; ++i) QzPlayerSettings::instance()->walletManager.AddCurrency(CurrencyType::coins, 1);
    EXPECT_EQ(written(), before) << "nothing is written within the frame";
    game->Step();
    EXPECT_NE(written(), before);
    Restart();
    EXPECT_EQ(Found().coins, 10001);
}
