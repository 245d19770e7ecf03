#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// A point in time as the settings keep it for people to read: "05/04/2026 12:00:00", the month first.
class DateText {
public:
    static std::string Of(int64_t ticks);
    /// None for what is no date. Earlier builds wrote the ticks themselves; those are understood too.
    static std::optional<int64_t> Parse(const std::string& text);
};
