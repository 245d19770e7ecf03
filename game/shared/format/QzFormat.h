#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Numbers and times as players read them. Never depends on the system's language.
class QzFormat {
public:
    /// Groups of three digits: 1234567 is "1 234 567". The millions are not grouped further. `rem` writes the leading
    /// group with three digits too, as inner groups are.
    static std::string FormatPrice(int64_t price, bool rem);
    /// At least two digits.
    static std::string FormatTime(int time);
    /// A duration in ticks as a clock shows it: "04:05"; hours and days come in front once there are any.
    static std::string FormatTimeSpan(int64_t span);
    /// Joins the parts; there is no glue before the first that is not empty.
    static std::string Implode(const std::vector<std::string>& list, std::string_view glue);

    // --- the game itself calls none of these ---
    /// 0.456 is "45": whole percents, without the sign.
    static std::string FormatPercent(float p);
    /// Escapes a text for use inside a script's double-quoted string.
    static std::string JavaScriptStringEncode(std::string_view value, bool addDoubleQuotes);
};
