/*
 * Sums the gains of moves in three counts and ranks them, either strictly or as one weighted
 * number.
 */
#pragma once
#include <compare>
#include <string>

namespace QzMatch3 {

/// What a move is good for. Compares by goals, then obstacles, then powerups.
struct ActionScore {
    int goalsCount = 0, powerupsCreated = 0, obstaclesDestroyed = 0;

    bool isZero() const { return *this == ActionScore(); }
    // Here obstacles can outweigh goals, unlike in the order below: with a factor of 3, two goals
    // and one obstacle give 7. Powerups don't count.
    int GoalsAndObstaclesScore(int goalsFactor) const { return obstaclesDestroyed + goalsFactor * goalsCount; }
    ActionScore& operator+=(const ActionScore& other) {
        goalsCount += other.goalsCount;
        powerupsCreated += other.powerupsCreated;
        obstaclesDestroyed += other.obstaclesDestroyed;
        return *this;
    }
    friend ActionScore operator+(ActionScore a, const ActionScore& b) { return a += b; }
    bool operator==(const ActionScore&) const = default;
    // A defaulted order would follow the declaration and put powerups before obstacles. One goal
    // beats nine obstacles without a goal.
    std::strong_ordering operator<=>(const ActionScore& other) const {
        if (const auto order = goalsCount <=> other.goalsCount; order != 0) return order;
        if (const auto order = obstaclesDestroyed <=> other.obstaclesDestroyed; order != 0) return order;
        return powerupsCreated <=> other.powerupsCreated;
    }
    std::string ToDebugString() const {
        return "(goals: " + std::to_string(goalsCount) + ", powerups: " + std::to_string(powerupsCreated) +
               ", obstacles: " + std::to_string(obstaclesDestroyed) + ")";
    }
};

}  // namespace QzMatch3
