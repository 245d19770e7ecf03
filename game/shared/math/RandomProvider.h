#pragma once
#include "engine/core/Random.h"

/// The board's random source: the generator of play, behind operations that tests and tools may replace.
class RandomProvider {
public:
    virtual ~RandomProvider() = default;

    virtual int seed() const { return int(engine::Random::Play().LastSeed()); }
    /// Starts the generator anew, for everyone who draws from it.
    virtual void SetSeed(int seed) {
        engine::Random::Play().Seed(uint64_t(seed));
        internalSeed = seed;
    }
    virtual void Init() { internalSeed = seed(); }
    virtual float Range(float min, float max) { return engine::Random::Play().Range(min, max); }
    virtual int Range(int min, int max) { return engine::Random::Play().Range(min, max); }  ///< never `max` itself

    int internalSeed = 0;
};

/// Chance for animations: what it draws changes no game.
class AnimRandom {
public:
    static float Range(float min, float max) { return engine::Random::Effects().Range(min, max); }
    static int Range(int min, int max) { return engine::Random::Effects().Range(min, max); }
};

class ListExtensions {
public:
    template <class T> static void Shuffle(std::vector<T>& list) { engine::Random::Effects().Shuffle(list); }
};

// --- the game itself calls none of these ---
/// The same for any list that is indexed.
class ListExtension {
public:
    static void Shuffle(auto& list) {
        for (int n = int(std::size(list)); n > 1; --n)
            std::swap(list[size_t(AnimRandom::Range(0, n))], list[size_t(n - 1)]);
    }
};
