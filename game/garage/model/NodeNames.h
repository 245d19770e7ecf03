#pragma once
#include "engine/core/Object.h"

/// Whether an object of a car's model is named for a purpose: "_handle", "_nut", "_variant", "_hinge", "_collider" or
/// "_ignore", in capitals or not.
inline bool IsNamed(const engine::Object& object, std::string_view purpose) {
    const auto same = [](char a, char b) { return std::tolower(uint8_t(a)) == b; };
    return std::ranges::search(object.name, purpose, same).begin() != object.name.end();
}
