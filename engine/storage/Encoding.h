#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Standard Base64: letters, digits, "+" and "/", padded with "=", without line breaks.
std::string ToBase64(std::string_view bytes);
/// None when the text is not whole, valid Base64.
std::optional<std::string> FromBase64(std::string_view text);

/// Two upper-case hexadecimal digits a byte.
std::string ToHex(std::string_view bytes);

}  // namespace engine
