#include "engine/storage/Encoding.h"

#include <gtest/gtest.h>

#include "engine/storage/Cipher.h"
#include "engine/storage/Digest.h"

using namespace engine;
using namespace std::string_literals;

TEST(Base64, MatchesTheStandardAndRejectsTheRest) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (std::string_view bad : {"Zg=", "Zg", "Z===", "Zm9v\n", "Zm 9", "=Zg="}) EXPECT_FALSE(FromBase64(bad)) << bad;
}

TEST(Digest, MatchesPublishedValues) {
    EXPECT_EQ(ToHex(Md5("abc")), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(ToHex(Sha1("abc")), "A9993E364706816ABA3E25717850C26C9CD0D89D");
    EXPECT_EQ(ToHex(Sha256("abc")), "BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD");
}

TEST(Cipher, SpeaksTheCommonFormAndRefusesForeignBytes) {
    const std::string aesKey =
        "\x00\x01\x02\x03\x04\x05\x06\x07\x08\x09\x0a\x0b\x0c\x0d\x0e\x0f"
        "\x10\x11\x12\x13\x14\x15\x16\x17\x18\x19\x1a\x1b\x1c\x1d\x1e\x1f"s;
    const std::string desKey =
        "\x01\x23\x45\x67\x89\xab\xcd\xef\xfe\xdc\xba\x98\x76\x54\x32\x10"
        "\x00\x11\x22\x33\x44\x55\x66\xaa"s;
    const std::string desIv = "\x01\x02\x03\x04\x05\x06\x07\x08";
    EXPECT_EQ(ToHex(aes::Encrypt("progress", aesKey, aesKey.substr(0, 16))), "7F1BFF647D4DC62980ACAEA5AF1C6258");
    EXPECT_EQ(ToHex(tripledes::Encrypt("progress", desKey, desIv)), "26E83C0605E263922F89E1CF9F04CD42");
    EXPECT_EQ(tripledes::Decrypt(tripledes::Encrypt("progress", desKey, desIv), desKey, desIv), "progress");
    EXPECT_EQ(aes::Decrypt(aes::Encrypt("", aesKey, aesKey.substr(0, 16)), aesKey, aesKey.substr(0, 16)), "");
    EXPECT_EQ(tripledes::Decrypt("not a block", desKey, desIv), std::nullopt);
    EXPECT_THROW(aes::Encrypt("x", "short", desIv), std::invalid_argument);
}
