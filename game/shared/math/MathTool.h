// Unused: chance is engine::Random, texts become values through field lists, and digests are Sha256.
#pragma once
#include <map>
#include <string>

#include "engine/math/Math.h"

class MathTool {
public:
    /// A key drawn as often as its weight says; "None" when no key has any.
    static std::string GetRandomKeyFromWeightDict(const std::map<std::string, int>& dict);
    /// "(1.5,2,3)" as a vector; what is missing or no number is 0.
    static engine::Vec3 GetVec3ByString(const std::string& str);
};

class Hash {
public:
    /// SHA-256 as Base64.
    static std::string getHashSha256(const std::string& text);
};
