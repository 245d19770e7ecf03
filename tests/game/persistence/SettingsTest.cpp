#include "game/persistence/filestore/QzFileIO.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/profile/QzUID.h"
#include "game/persistence/settings/SaveManager.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

struct Rank {
    FIELDS(Rank, Record, name, scores)
    std::string name = "nobody";
    std::vector<int> scores;
};

}  // namespace

struct NamedSettings : GameFixture {
    Ref<SaveManager> Settings() {
        const Ref<Object> boot = NewObject("Boot");
        return boot->Add<SaveManager>();
    }
};

TEST_F(NamedSettings, KeepEveryKindOfValue) {
    auto settings = Settings();
    EXPECT_EQ(settings->GetObject<Rank>("Rank").name, "nobody");
    settings->SetObject("Rank", Rank{"me", {3, 1}});
    settings->SetBool("on", true);
    settings->SetInt("on as a number", 2);
    settings->SetFloat("half", 0.5f);
    EXPECT_THROW(settings->HasSave(""), std::invalid_argument);
    const std::string id = QzUID::InstallId(), privateId = QzUIDPrivate::InstallId();
    settings->RemoveSave("qzuid.txt");
    game->storage->files.Remove("qzuid.txt");
    QzUID::Save();
    EXPECT_TRUE(settings->Save()) << "now, and not when the frame ends";
    Restart();
    settings = Settings();
    EXPECT_EQ(settings->GetObject<Rank>("Rank").scores, (std::vector<int>{3, 1}));
    Rank known;
    settings->GetObject(&Rank::Fields(), "Rank", &known);
    settings->GetObject(&Rank::Fields(), "unknown", &known);
    EXPECT_EQ(known.name, "me");
    EXPECT_EQ(settings->GetFloat("half"), 0.5f);
    EXPECT_TRUE(settings->GetBool("on"));
    EXPECT_TRUE(settings->GetBool("on as a number"));
    EXPECT_TRUE(settings->GetBool("unknown", true));
    EXPECT_TRUE(settings->RemoveSave("on"));
    EXPECT_FALSE(settings->RemoveSave("on"));
    EXPECT_EQ(QzUID::InstallId(), id);
    EXPECT_EQ(id.size(), 36u);
    QzUIDPrivate::Reset();
    EXPECT_NE(QzUIDPrivate::InstallId(), privateId);

    std::vector<std::string> names{"old"};
    settings->GetAllSettingNames(&names);
    EXPECT_TRUE(names.empty()) << "the device does not tell them";
    EXPECT_THROW(settings->GetAllSettingNames(nullptr), std::invalid_argument);
}

// Without the settings the game cannot tell that it has run before.
TEST_F(NamedSettings, LosingThemErasesNothingElse) {
    QzFileIO::instance()->Write("player.bytes", std::string("\x48\x2A\xD0\x02\x08", 5));
    game.reset();
    for (const char* lost : {"preferences.txt", "preferences.txt.sealed"}) std::filesystem::remove(Saves() / lost);
    game = NewGame("device");
    Settings()->Init([] {});
    game->Run(1);
    EXPECT_EQ(QzPlayerSettings::instance()->model.coins, 42);
}
