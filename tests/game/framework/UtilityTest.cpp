/*
 * Tests the helpers for ciphers, digests, class lookup and JSON. Where a helper takes both buffers
 * and streams, the two ways are checked against each other, and failures are told apart by the
 * type of exception. The RSA test makes its own key pair and writes it out in the XML form that
 * the helpers read.
 */
#include "game/framework/core/Utility.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

#include "game/framework/core/FrameworkException.h"

using Utility::Security;

TEST(Utility, StreamsGiveWhatWholeBuffersGive) {
    // 32 bytes of key select AES-256. 2500 is 156 blocks of 16 and 4 bytes more, so the last block
    // has to be padded.
    const std::string key(32, 'k'), iv(16, 'v'), plain(2500, 'x');
    std::istringstream toEncrypt(plain), toDigest("abc");
    const std::string secret = Security::AESEncryption(toEncrypt, key, iv);
    EXPECT_EQ(secret, Security::AESEncryption(plain, key, iv));
    std::istringstream toDecrypt(secret);
    EXPECT_EQ(Security::AESDecryption(toDecrypt, key, iv), plain);
    // A fixed value, in capitals, anchors the digest. Comparing stream and buffer alone would not
    // notice both being wrong in the same way.
    EXPECT_EQ(Security::GetMD5("abc"), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(Security::GetStreamMD5(toDigest), Security::GetMD5("abc"));
    // The key has neither modulus nor exponent.
    EXPECT_THROW(Security::RSAEncryption_Public("x", "<RSAKeyValue/>"), std::runtime_error);
}

TEST(Utility, ClassesAreFoundByTheirFullNames) {
    EXPECT_TRUE(Utility::Assembly::GetType("Framework.Runtime.Procedure.ProcedureMain"));
    // A name that is not known gives null, whereas the empty name below throws.
    EXPECT_FALSE(Utility::Assembly::GetType("ProcedureMain"));
    // The null is put in beforehand to show that GetTypes replaces the content and does not append
    // to it.
    std::vector<const KnownType*> all{nullptr};
    Utility::Assembly::GetTypes(&all);
    EXPECT_THAT(all, testing::Contains(Utility::Assembly::GetType("Framework.Runtime.Procedure.ProcedureMain")));
    EXPECT_THAT(all, testing::Not(testing::Contains(nullptr))) << "the list is emptied first";
    EXPECT_FALSE(Utility::Assembly::GetAssemblies().empty());
    EXPECT_THROW(Utility::Assembly::GetType(""), FrameworkException);
    EXPECT_THROW(Utility::Json::ToObject<std::vector<int>>("[1,"), std::runtime_error);
}

TEST(Utility, StreamsAreDigestedAndCipheredIntoStreams) {
    const std::string key(16, 'k'), iv(16, 'v'), plain(2500, 'x');
    // Reading uses a stream up, so each digest gets its own. "not a block" has 11 bytes, and AES
    // ciphertext comes in multiples of 16.
    std::istringstream first(plain), second(plain), third(plain), toEncrypt(plain), cutShort("not a block");
    EXPECT_EQ(Security::GetSHA1(first), Security::GetSHA1(plain));
    EXPECT_EQ(Security::GetSHA256(second), Security::GetSHA256(plain));
    EXPECT_EQ(Security::GetSHA512(third), Security::GetSHA512(plain));
    std::stringstream secret, back;
    Security::AESEncryption(toEncrypt, secret, key, iv);
    // str() copies the content without moving the read position, so the stream can still be
    // deciphered from its start afterwards.
    EXPECT_EQ(Security::AESDecryption(secret.str(), key, iv), plain);
    Security::AESDecryption(secret, back, key, iv);
    EXPECT_EQ(back.str(), plain);
    EXPECT_THROW(Security::AESDecryption(cutShort, key, iv), std::runtime_error);
    // Five bytes are no AES key length, which counts as a bad argument and not as a failure at run
    // time.
    EXPECT_THROW(Security::CreateRijndael("short", iv), std::invalid_argument);
}

TEST(Utility, XorChangesTheBufferItself) {
    // The length is given because the text begins with a zero byte, where a plain literal would
    // end. With 5A, 00 becomes 5A, 5A becomes 00 and FF becomes A5.
    std::string bytes("\x00\x5A\xFF", 3);
    Security::XOR(bytes, 0x5A);
    EXPECT_EQ(Security::ToHex(bytes), "5A00A5");
}

TEST(Utility, OnlyThePrivateKeyReadsWhatThePublicOneEncrypted) {
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> pair(EVP_RSA_gen(1024), EVP_PKEY_free);
    // Writes one number of the key as an XML element: big-endian bytes in Base64. The number
    // starts as null so that OpenSSL allocates it, which leaves freeing it to this function, after
    // the bytes are copied.
    const auto element = [&](const char* tag, const char* parameter) {
        BIGNUM* number = nullptr;
        EVP_PKEY_get_bn_param(pair.get(), parameter, &number);
        std::string bytes(size_t(BN_num_bytes(number)), '\0');
        BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
        BN_free(number);
        return fmt::format("<{0}>{1}</{0}>", tag, Security::ToBase64(bytes));
    };
    const std::string shared = element("Modulus", "n") + element("Exponent", "e");
    const std::string publicKey = "<RSAKeyValue>" + shared + "</RSAKeyValue>";
    // The private key differs from the public one only by D; no primes are given.
    const std::string privateKey = "<RSAKeyValue>" + shared + element("D", "d") + "</RSAKeyValue>";

    // 1024 bits are 128 bytes, which leaves 117 for the text. One more no longer fits, as the last
    // line expects.
    const std::string longest(128 - 11, 'x');  // the padding takes eleven bytes
    const std::string secret = Security::RSAEncryption_Public(longest, publicKey);
    EXPECT_EQ(secret.size(), 128u);
    // In spite of its name, the function needs the private key; with the public one it throws.
    EXPECT_EQ(Security::RSADecryption_Public(secret, privateKey), longest);
    EXPECT_THROW(Security::RSADecryption_Public(secret, publicKey), std::runtime_error);
    EXPECT_THROW(Security::RSAEncryption_Public(longest + "x", publicKey), std::runtime_error);
}

TEST(Utility, JsonComesBackOrSaysWhyNot) {
    using testing::StartsWith, testing::ThrowsMessage, Utility::Json;
    using Numbers = std::vector<int>;
    EXPECT_EQ(Json::ToObject<Numbers>(Json::ToJson(Numbers{3, -1})), (Numbers{3, -1}));
    // One text breaks off and the other holds the wrong type of element. Both must surface with
    // the same opening words.
    for (const char* bad : {"[1,", "[\"one\"]"})
        EXPECT_THAT([&] { Json::ToObject<Numbers>(bad); },
                    ThrowsMessage<std::runtime_error>(StartsWith("Can not convert to object with exception '")))
            << bad;
    EXPECT_THAT([] { Json::ToObject(nullptr, "{}", nullptr); },
                ThrowsMessage<std::runtime_error>(testing::StrEq("Object type is invalid.")));
}
