// Unused: chance is engine::Random, texts become values through field lists, and digests are Sha256.
#include "game/shared/math/MathTool.h"

#include <charconv>

#include "engine/core/Random.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"

std::string MathTool::GetRandomKeyFromWeightDict(const std::map<std::string, int>& dict) {
    int sum = 0;
    for (const auto& [key, weight] : dict) sum += weight;
    // Draws from 1 to the sum, and the loop takes weights off until nothing is left. With a: 2 and
    // b: 3, a draw of 2 falls to 0 at a, while 3 leaves 1 and ends at b.
    int left = engine::Random::Play().Range(1, sum + 1);
    for (const auto& [key, weight] : dict)
        if (sum > 0 && (left -= weight) <= 0) return key;
    return "None";
}

engine::Vec3 MathTool::GetVec3ByString(const std::string& str) {
    engine::Vec3 vector{0};
    size_t part = 0;
    // After a number `at` goes to its last character, because the loop itself steps on by one.
    // Where no number can be read it stays put, so that one character is skipped.
    for (const char *at = str.data(), *end = at + str.size(); at < end && part < 3; ++at) {
        if (*at == '(' || *at == ')' || *at == ' ') continue;
        if (*at == ',')
            ++part;
        else
            at = std::max(at, std::from_chars(at, end, vector[int(part)]).ptr - 1);
    }
    return vector;
}

std::string Hash::getHashSha256(const std::string& text) { return engine::ToBase64(engine::Sha256(text)); }
