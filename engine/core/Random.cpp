/*
 * Draws 32-bit numbers from a 64-bit state and scales them to ranges; each draw moves the state
 * on, so the order of calls decides the results.
 */
#include "engine/core/Random.h"

#include "engine/core/Application.h"

namespace engine {

void Random::Seed(uint64_t seed) {
    seed_ = seed;
    state_ = seed * 6364136223846793005u + 1442695040888963407u;
    Next();
}

uint32_t Random::Next() {  // a permuted congruential generator
    const uint64_t old = state_;
    state_ = old * 6364136223846793005u + 1442695040888963407u;
    const uint32_t mixed = uint32_t(((old >> 18) ^ old) >> 27), turn = uint32_t(old >> 59);
    // The mask keeps the shift below 32 when turn is 0.
    return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

int Random::Range(int from, int below) {
    if (below <= from) return from;
    const uint64_t span = uint64_t(int64_t(below) - from);
    // The upper half of the product is the result: a draw of 2^31 with a span of 6 gives 3.
    return int(from + int64_t((Next() * span) >> 32));
}

// A float holds 24 bits exactly; the largest draw makes the factor 1, so `to` itself can come.
float Random::Range(float from, float to) { return from + (to - from) * (float(Next() >> 8) / 16777215.0f); }

Random& Random::Play() { return Application::Current().playRandom; }
Random& Random::Effects() { return Application::Current().effectRandom; }

}  // namespace engine
