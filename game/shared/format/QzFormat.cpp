/*
 * Formats prices, percents and durations, joins lists and escapes script strings. The functions
 * keep no state between calls, and FormatTimeSpan builds each of its parts with FormatTime.
 */
#include "game/shared/format/QzFormat.h"

#include "engine/core/Time.h"

using engine::Clock;

std::string QzFormat::FormatPrice(int64_t price, bool rem) {
    // Only the leading group depends on `rem`: 1234 is "1 234" without it and "001 234" with it.
    // Inner groups are always padded, or 1000005 would lose its zeros.
    auto head = [&](int64_t number) { return rem ? fmt::format("{:03}", number) : std::to_string(number); };
    if (price < 1000) return head(price);
    if (price < 1'000'000) return fmt::format("{} {:03}", head(price / 1000), price % 1000);
    return fmt::format("{} {:03} {:03}", head(price / 1'000'000), price / 1000 % 1000, price % 1000);
}

std::string QzFormat::FormatPercent(float p) { return std::to_string(int(p * 100)); }

std::string QzFormat::FormatTime(int time) { return (time > 9 ? "" : "0") + std::to_string(time); }

std::string QzFormat::FormatTimeSpan(int64_t span) {
    std::string text;
    if (span >= Clock::day) text += FormatTime(int(span / Clock::day)) + ":";
    // Tests the whole span, not the hours left over, so a day and five minutes keeps its zero
    // hours: "01:00:05:00".
    if (span >= Clock::hour) text += FormatTime(int(span / Clock::hour % 24)) + ":";
    return text + FormatTime(int(span / Clock::minute % 60)) + ":" + FormatTime(int(span / Clock::second % 60));
}

std::string QzFormat::Implode(const std::vector<std::string>& list, std::string_view glue) {
    std::string text;
    for (const std::string& part : list) {
        // Looks at the text so far, not at the position: "", "a", "", "b" joined by a comma is
        // "a,,b".
        if (!text.empty()) text += glue;
        text += part;
    }
    return text;
}

std::string QzFormat::JavaScriptStringEncode(std::string_view value, bool addDoubleQuotes) {
    static const std::map<char, const char*> named{{'\b', "\\b"}, {'\t', "\\t"}, {'\n', "\\n"}, {'\f', "\\f"},
                                                   {'\r', "\\r"}, {'"', "\\\""}, {'\\', "\\\\"}};
    const std::string quote = addDoubleQuotes ? "\"" : "";
    std::string text = quote;
    for (const char c : value) {
        if (auto found = named.find(c); found != named.end())
            text += found->second;
        else if (uint8_t(c) < 32 || c == '\'' || c == '<' || c == '>')
            text += fmt::format("\\u{:04x}", c);
        else
            text += c;
    }
    return text + quote;
}
