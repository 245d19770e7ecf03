/*
 * Converts ticks to a readable date and back, to the second; anything finer is lost in the text.
 */
#include "game/shared/format/DateText.h"

#include <charconv>

#include "engine/core/Time.h"

using engine::Date;

std::string DateText::Of(int64_t ticks) {
    const Date at = Date::Of(ticks);
    return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", at.month, at.day, at.year, at.hour, at.minute, at.second);
}

std::optional<int64_t> DateText::Parse(const std::string& text) {
    int64_t ticks = 0;
    const char* end = text.data() + text.size();
    // Plain ticks must fill the whole text. A date stops the number at its first slash, and empty
    // text leaves `ticks` at 0, so both go on to the date pattern below.
    if (std::from_chars(text.data(), end, ticks).ptr == end && ticks > 0) return ticks;

    Date at;
    const int parts = std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &at.month, &at.day, &at.year, &at.hour,
                                  &at.minute, &at.second);
    if (parts != 6 || at.year < 1 || at.month < 1 || at.month > 12 || at.day < 1 || at.day > 31) return {};
    return at.Ticks();
}
