#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Block ciphers in CBC mode with PKCS#7 padding. Decrypting answers none for bytes that this key did not encrypt.
/// A key or start vector of the wrong length is an error of the caller and throws.
namespace aes {  // the key has 16, 24 or 32 bytes, the start vector 16
std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key, std::string_view iv);
}  // namespace aes

namespace tripledes {  // the key has 24 bytes, the start vector 8
std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key, std::string_view iv);
}  // namespace tripledes

/// Bytes that nobody can guess: ids, tokens, nonces.
std::string RandomBytes(size_t count);

}  // namespace engine
