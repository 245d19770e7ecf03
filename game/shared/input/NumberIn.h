#pragma once
#include <charconv>

#include "engine/ui/InputField.h"

/// The whole number that was typed; none for anything else.
inline std::optional<int> NumberIn(const engine::InputField& field) {
    const std::string& text = field.Text();
    int number = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    return problem == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
