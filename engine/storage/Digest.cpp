#include "engine/storage/Digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    std::string digest(static_cast<size_t>(EVP_MD_get_size(kind)), '\0');
    auto* out = reinterpret_cast<unsigned char*>(digest.data());
    if (!EVP_Digest(bytes.data(), bytes.size(), out, nullptr, kind, nullptr)) throw std::runtime_error("Digest failed");
    return digest;
}

}  // namespace

std::string Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Sha1(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }
std::string Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }
std::string Sha512(std::string_view bytes) { return Digest(EVP_sha512(), bytes); }

}  // namespace engine
