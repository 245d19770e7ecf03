// Unused: digests come from engine/storage/Digest.h.
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

#include "engine/storage/Cipher.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "game/framework/core/Utility.h"

namespace Utility {
namespace {
template <class T> std::unique_ptr<T, void (*)(T*)> Owned(T* made, void (*free)(T*)) { return {made, free}; }
const unsigned char* In(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Out(char* bytes) { return reinterpret_cast<unsigned char*>(bytes); }

void Check(bool done, const char* problem) {
    if (!done) throw std::runtime_error(problem);
}

void ForEachChunk(std::istream& stream, const std::function<void(std::string_view)>& take) {
    char chunk[1024];
    while (stream.read(chunk, sizeof chunk).gcount() > 0) take({chunk, size_t(stream.gcount())});
    Check(!stream.bad(), "The stream cannot be read.");
}

std::string DigestOf(std::istream& stream, const EVP_MD* kind) {
    const auto context = Owned(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    Check(EVP_DigestInit_ex(context.get(), kind, nullptr), "There is no such digest.");
    ForEachChunk(stream, [&](std::string_view chunk) { EVP_DigestUpdate(context.get(), chunk.data(), chunk.size()); });
    std::string digest(size_t(EVP_MD_get_size(kind)), '\0');
    EVP_DigestFinal_ex(context.get(), Out(digest.data()), nullptr);
    return engine::ToHex(digest);
}

auto NumberIn(std::string_view xml, const std::string& element) {
    const size_t open = xml.find("<" + element + ">"), close = xml.find("</" + element + ">");
    Check(close != xml.npos && open < close, "The key lacks one of its parts.");
    const size_t from = open + element.size() + 2;
    const std::string bytes = Security::FromBase64(xml.substr(from, close - from));
    return Owned(BN_bin2bn(In(bytes), int(bytes.size()), nullptr), BN_clear_free);
}

auto RsaKey(std::string_view xml, bool isPrivate) {
    const auto modulus = NumberIn(xml, "Modulus"), exponent = NumberIn(xml, "Exponent");
    const auto secret = isPrivate ? NumberIn(xml, "D") : Owned<BIGNUM>(nullptr, BN_clear_free);
    const auto parts = Owned(OSSL_PARAM_BLD_new(), OSSL_PARAM_BLD_free);
    OSSL_PARAM_BLD_push_BN(parts.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
    OSSL_PARAM_BLD_push_BN(parts.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
    if (secret) OSSL_PARAM_BLD_push_BN(parts.get(), OSSL_PKEY_PARAM_RSA_D, secret.get());
    const auto parameters = Owned(OSSL_PARAM_BLD_to_param(parts.get()), OSSL_PARAM_free);
    const auto maker = Owned(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr), EVP_PKEY_CTX_free);
    EVP_PKEY* key = nullptr;
    EVP_PKEY_fromdata_init(maker.get());
    EVP_PKEY_fromdata(maker.get(), &key, isPrivate ? EVP_PKEY_KEYPAIR : EVP_PKEY_PUBLIC_KEY, parameters.get());
    Check(key, "That is no RSA key.");
    return Owned(key, EVP_PKEY_free);
}

std::string Rsa(std::string_view bytes, std::string_view xmlKey, bool encrypts) {
    const auto key = RsaKey(xmlKey, !encrypts);
    const auto context = Owned(EVP_PKEY_CTX_new(key.get(), nullptr), EVP_PKEY_CTX_free);
    (encrypts ? EVP_PKEY_encrypt_init : EVP_PKEY_decrypt_init)(context.get());
    EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING);
    size_t length = size_t(EVP_PKEY_get_size(key.get()));
    std::string result(length, '\0');
    const auto run = encrypts ? EVP_PKEY_encrypt : EVP_PKEY_decrypt;
    Check(run(context.get(), Out(result.data()), &length, In(bytes), bytes.size()) > 0,
          "The bytes do not fit the key.");
    return result.substr(0, length);
}

std::string Collected(std::istream& input, const Security::Rijndael& cipher, bool encrypts) {
    std::ostringstream output;
    cipher.Transform(input, output, encrypts);
    return output.str();
}
}  // namespace

std::string Security::ToHex(Bytes bytes) { return engine::ToHex(bytes); }
std::string Security::ToBase64(Bytes bytes) { return engine::ToBase64(bytes); }

std::string Security::FromBase64(std::string_view text) {
    const auto bytes = engine::FromBase64(text);
    Check(bytes.has_value(), "The text is not Base64.");
    return *bytes;
}

std::string Security::GetMD5(Bytes bytes) { return ToHex(engine::Md5(bytes)); }
std::string Security::GetSHA1(Bytes bytes) { return ToHex(engine::Sha1(bytes)); }
std::string Security::GetSHA256(Bytes bytes) { return ToHex(engine::Sha256(bytes)); }
std::string Security::GetSHA512(Bytes bytes) { return ToHex(engine::Sha512(bytes)); }
std::string Security::GetStreamMD5(std::istream& stream) { return DigestOf(stream, EVP_md5()); }
std::string Security::GetSHA1(std::istream& stream) { return DigestOf(stream, EVP_sha1()); }
std::string Security::GetSHA256(std::istream& stream) { return DigestOf(stream, EVP_sha256()); }
std::string Security::GetSHA512(std::istream& stream) { return DigestOf(stream, EVP_sha512()); }

Security::Rijndael Security::CreateRijndael(Bytes key, Bytes iv) {
    const bool fits = (key.size() == 16 || key.size() == 24 || key.size() == 32) && iv.size() == 16;
    if (!fits) throw std::invalid_argument("Wrong length of a cipher's key or start vector");
    return {std::string(key), std::string(iv)};
}

void Security::Rijndael::Transform(std::istream& input, std::ostream& output, bool encrypts) const {
    const EVP_CIPHER* kind = EVP_get_cipherbyname(fmt::format("aes-{}-cbc", key.size() * 8).c_str());
    const auto context = Owned(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Check(EVP_CipherInit_ex(context.get(), kind, nullptr, In(key), In(iv), encrypts), "There is no such cipher.");
    char made[1024 + EVP_MAX_BLOCK_LENGTH];
    int length = 0;
    ForEachChunk(input, [&](std::string_view chunk) {
        EVP_CipherUpdate(context.get(), Out(made), &length, In(chunk), int(chunk.size()));
        output.write(made, length);
    });
    Check(EVP_CipherFinal_ex(context.get(), Out(made), &length), "The bytes do not fit the key.");
    Check(output.write(made, length).flush().good(), "The stream cannot be written.");
}

std::string Security::AESEncryption(Bytes bytes, Bytes key, Bytes iv) { return engine::aes::Encrypt(bytes, key, iv); }

std::string Security::AESEncryption(std::istream& input, Bytes key, Bytes iv) {
    return Collected(input, CreateRijndael(key, iv), true);
}

void Security::AESEncryption(std::istream& input, std::ostream& output, Bytes key, Bytes iv) {
    CreateRijndael(key, iv).Transform(input, output, true);
}

std::string Security::AESDecryption(Bytes bytes, Bytes key, Bytes iv) {
    const auto plain = engine::aes::Decrypt(bytes, key, iv);
    Check(plain.has_value(), "The bytes do not fit the key.");
    return *plain;
}

std::string Security::AESDecryption(std::istream& input, Bytes key, Bytes iv) {
    return Collected(input, CreateRijndael(key, iv), false);
}

void Security::AESDecryption(std::istream& input, std::ostream& output, Bytes key, Bytes iv) {
    CreateRijndael(key, iv).Transform(input, output, false);
}

std::string Security::RSAEncryption_Public(Bytes bytes, std::string_view xmlKey) { return Rsa(bytes, xmlKey, true); }
std::string Security::RSADecryption_Public(Bytes bytes, std::string_view xmlKey) { return Rsa(bytes, xmlKey, false); }

std::string& Security::XOR(std::string& bytes, uint8_t key) {
    for (char& byte : bytes) byte = char(byte ^ key);
    return bytes;
}

}  // namespace Utility
