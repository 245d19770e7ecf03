/*
 * Uses three boosters in turn on the first cell of level 100 that GetNormalCellList offers, and
 * checks that the sound of each one plays.
 */
#include "engine/core/Time.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "tests/game/Match3Core/ui/LevelFixture.h"

namespace Match3Core {

using BoosterSounds = LevelFixture;

TEST_F(BoosterSounds, SpoonAndRocketsAreHeard) {
    ASSERT_TRUE(Enter(100));
    for (const auto& [booster, sound] : {std::pair{DropType::Spoon, SFXType::Serrated},
                                         {DropType::ColRocket, SFXType::Spring},
                                         {DropType::RowRocket, SFXType::Serrated}}) {
        game->Run(0.2f);
        // Spoon and RowRocket share a sound, so the frame is taken before the press; a play left
        // over from an earlier round is then too old to count.
        const int64_t before = engine::Time::Frame();
        Logic().SetDropType(booster);
        Logic().Press(*GetHaveElementAndCellTool::GetNormalCellList(*Logic().currentBoard).at(0));
        game->Run(0.1f);
        EXPECT_GE(QzSoundSystem::instance()->LastPlayingFrameNumber(sound), before) << engine::NameOf(booster);
        ASSERT_TRUE(Plays());
    }
}

}  // namespace Match3Core
