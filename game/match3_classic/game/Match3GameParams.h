#pragma once
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/persistence/stages/Match3StagesDB.h"

namespace QzMatch3 {

/// How a stage is started.
struct Match3GameParams {
    LevelDefinition level;                    // when levelsList is empty
    std::vector<LevelDefinition> levelsList;  // of a stage with several boards
    std::vector<BoosterConfig> activeBoosters, boughtBoosters;
    int iterations = 1;  // steps for each one that time asks for
    float timeScale = 1;
    bool isAIPlayer = false;  // it plays by itself, and a loss gives it ten moves more
    bool isAIDebug = false;
    bool isHudDissabled = false;  // nobody looks or listens
    int levelIndex = 0;
    bool disableParticles = false, disableBackground = false;
    int giftBoosterLevel = 0;
    std::optional<int> randomSeed;  // otherwise the clock's
    bool isSeasonGame = false;
    const Match3StagesDB::Stage* stage = nullptr;          // of the game's road; none for testers
    std::shared_ptr<class Match3GameListener> listener{};  // hears of the stage

    // --- the game itself calls none of these ---
    int BoughtBoosterCount(BoosterType type) const {
        return int(std::count_if(boughtBoosters.begin(), boughtBoosters.end(),
                                 [&](const BoosterConfig& b) { return b.boosterType == type; }));
    }
};

/// What happened in a game, for whoever studies it.
struct GameStats {
    enum class MoveType { Unknown, Match, PowerupActivation, PowerupMix, PowerupTap };
    struct Move {
        IntVector2 fromPosition, toPosition;
        MoveType moveType = MoveType::Unknown;
        int64_t frameWhenActivated = 0;
    };
    std::vector<Move> moves;
    int initialSeed = 0;
    int goalsFromPowerups = 0, goalsFromUserMatches = 0, goalsFromInertion = 0;
    int matchesFromUser = 0, matchesFromInertion = 0;
    int powerupsCreatedFromUser = 0, powerupsCreatedFromInertion = 0;
    int powerupsUsedBySwipe = 0, powerupsMixed = 0, powerupsUsedByTap = 0;
    int noUsefulMovesTurns = 0;
};

}  // namespace QzMatch3
