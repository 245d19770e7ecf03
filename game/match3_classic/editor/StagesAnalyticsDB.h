// Unused: how players get on with the levels is told to ProductAnalyticsTrack.
#pragma once
#include "engine/core/Fields.h"

namespace QzMatch3 {

ENUM(PassedType, int, Passed, NotPassed)

/// How players got on with the stages, for designers: config/NAME.json.
class StagesAnalyticsDB : public engine::Asset {
public:
    /// So many games ended like that after so many moves.
    struct MovesData {
        FIELDS(MovesData, engine::Record, passed, moves, games)
        PassedType passed = PassedType::Passed;
        int moves = 0, games = 0;
    };
    /// So many games were a player's first, second ... try.
    struct PlayedData {
        FIELDS(PlayedData, engine::Record, timesPlayed, games)
        int timesPlayed = 0, games = 0;
    };
    struct StageData {
        FIELDS(StageData, engine::Record, stageIndex, moves, playedData, usersStarted)
        int stageIndex = 0;
        std::vector<MovesData> moves;
        std::vector<PlayedData> playedData;
        int usersStarted = 0;
    };
    FIELDS(StagesAnalyticsDB, engine::Record, stages)
    std::vector<StageData> stages;

    StageData* GetStageData(int index) {
        const auto found = std::ranges::find(stages, index, &StageData::stageIndex);
        return found == stages.end() ? nullptr : &*found;
    }

    StageData& GetOrCreateStageData(int index) {
        StageData* known = GetStageData(index);
        return known ? *known : stages.emplace_back(StageData{.stageIndex = index});
    }
};

}  // namespace QzMatch3
