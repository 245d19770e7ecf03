#include "engine/storage/Cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

namespace engine {
namespace {

enum Direction { kDecrypt = 0, kEncrypt = 1 };

std::optional<std::string> Run(const EVP_CIPHER* kind, Direction direction, std::string_view bytes,
                               std::string_view key, std::string_view iv) {
    if (!kind || key.size() != static_cast<size_t>(EVP_CIPHER_get_key_length(kind)) ||
        iv.size() != static_cast<size_t>(EVP_CIPHER_get_iv_length(kind))) {
        throw std::invalid_argument("Wrong length of a cipher's key or start vector");
    }
    const auto in = [](std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    std::string result(bytes.size() + static_cast<size_t>(EVP_CIPHER_get_block_size(kind)), '\0');
    auto* out = reinterpret_cast<unsigned char*>(result.data());
    int length = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), kind, nullptr, in(key), in(iv), direction) ||
        !EVP_CipherUpdate(context.get(), out, &length, in(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + length, &rest)) {
        return {};
    }
    result.resize(static_cast<size_t>(length + rest));
    return result;
}

const EVP_CIPHER* Aes(std::string_view key) {
    switch (key.size()) {
        case 16: return EVP_aes_128_cbc();
        case 24: return EVP_aes_192_cbc();
        case 32: return EVP_aes_256_cbc();
        default: return nullptr;
    }
}

}  // namespace

std::string aes::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(Aes(key), kEncrypt, bytes, key, iv).value();
}
std::optional<std::string> aes::Decrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(Aes(key), kDecrypt, bytes, key, iv);
}
std::string tripledes::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(EVP_des_ede3_cbc(), kEncrypt, bytes, key, iv).value();
}
std::optional<std::string> tripledes::Decrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(EVP_des_ede3_cbc(), kDecrypt, bytes, key, iv);
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1) {
        throw std::runtime_error("No random bytes");
    }
    return bytes;
}

}  // namespace engine
