#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Digests as raw bytes; `ToHex` of Encoding.h makes them readable.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string Sha512(std::string_view bytes);

}  // namespace engine
