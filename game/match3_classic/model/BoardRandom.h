#pragma once
#include "game/shared/math/RandomProvider.h"

namespace QzMatch3 {

/// A board's own stream of chance: whatever others draw, a seeded game stays the same.
class BoardRandom : public RandomProvider {
public:
    int seed() const override { return internalSeed; }
    void SetSeed(int seed) override {
        stream_.Seed(uint64_t(seed));
        internalSeed = seed;
    }
    float Range(float min, float max) override { return stream_.Range(min, max); }
    int Range(int min, int max) override { return stream_.Range(min, max); }

private:
    engine::Random stream_;
};

}  // namespace QzMatch3
