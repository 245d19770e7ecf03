#pragma once
#include <cstdint>
#include <utility>
#include <vector>

namespace engine {

/// Numbers by chance, the same for the same seed on every machine.
class Random {
public:
    explicit Random(uint64_t seed = 1) { Seed(seed); }
    void Seed(uint64_t seed);
    uint64_t LastSeed() const { return seed_; }

    uint32_t Next();
    int Range(int from, int below);  // `below` itself never comes; an empty range answers `from`
    float Range(float from, float to);
    float Value() { return Range(0.0f, 1.0f); }
    bool Chance(float probability) { return Value() < probability; }
    template <class T> const T& Pick(const std::vector<T>& from) { return from.at(Range(0, int(from.size()))); }
    template <class T> void Shuffle(std::vector<T>& values) {
        for (int i = int(values.size()) - 1; i > 0; --i) std::swap(values[i], values[Range(0, i + 1)]);
    }

    /// The generator of play: seed and moves repeat a game. Nothing that only looks may draw from it.
    static Random& Play();
    /// The one for effects, sounds and other looks.
    static Random& Effects();

private:
    uint64_t seed_ = 0, state_ = 0;
};

}  // namespace engine
