/*
 * Checks that the settings file named by an experiment property is taken up by the running game,
 * and that the defaults return when the name no longer leads to a file.
 */
#include <fstream>

#include "game/match3_classic/model/BurriedElements.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/persistence/config/Optimize.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/storage/TemporaryFolder.h"

namespace QzMatch3 {

using ClassicSettings = engine::EngineTest;

TEST_F(ClassicSettings, AnExperimentChangesTheTuningWhileTheGameRuns) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.path / "config");
    std::ofstream(folder.path / "config/Calm.json")
        << R"({"maxPotentialMatchesAtStart": 3, "burriedElementPieceSettings": {"colorWhenDugOut": "0,0,1,1"}})";
    engine::Assets::AddFolder(folder.path);

    // This is a reference into the shared store, so writing to it changes what the game reads.
    auto& properties = QzOptimize::ExperimentDefinitionAssetStore::instance()->experimentsDefinition.defaultProperties;
    // Calm comes before the blank and the missing name, so those two also prove that its values
    // are undone.
    for (const auto& [file, isCalm] : {std::pair("", false), {"Calm", true}, {"  ", false}, {"NoSuchFile", false}}) {
        SCOPED_TRACE(file);
        properties.properties = {{.name = QzTest::settingsDBNameString, .strVal = file}};
        // The new name takes effect in a step.
        app.Step();
        EXPECT_EQ(BurriedElementPiece::settings().colorWhenDugOut.r == 0, isCalm);
        EXPECT_EQ(Match3Settings::instance().maxPotentialMatchesAtStart == 3, isCalm);
    }
}

}  // namespace QzMatch3
