#pragma once
#include <fmt/format.h>

namespace Match3Core {

/// What a move achieves.
struct ActionScore {
    int goalsCount = 0;
    int powerupsCreated = 0;
    int obstaclesDestroyed = 0;

    bool isZero() const { return !goalsCount && !powerupsCreated && !obstaclesDestroyed; }
    int GoalsAndObstaclesScore(int goalsFactor) const { return obstaclesDestroyed + goalsFactor * goalsCount; }
    ActionScore& operator+=(const ActionScore& other) {
        goalsCount += other.goalsCount;
        powerupsCreated += other.powerupsCreated;
        obstaclesDestroyed += other.obstaclesDestroyed;
        return *this;
    }
    std::string ToDebugString() const {
        return fmt::format("(goals: {}, powerups: {}, obstacles: {})", goalsCount, powerupsCreated, obstaclesDestroyed);
    }
};

}  // namespace Match3Core
