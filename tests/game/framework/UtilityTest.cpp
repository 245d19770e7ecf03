#include "game/framework/core/Utility.h"

#include <gtest/gtest.h>

#include "game/framework/core/FrameworkException.h"

using Utility::Security;

TEST(Utility, StreamsGiveWhatWholeBuffersGive) {
    const std::string key(32, 'k'), iv(16, 'v'), plain(2500, 'x');
    std::istringstream toEncrypt(plain), toDigest("abc");
    const std::string secret = Security::AESEncryption(toEncrypt, key, iv);
    EXPECT_EQ(secret, Security::AESEncryption(plain, key, iv));
    std::istringstream toDecrypt(secret);
    EXPECT_EQ(Security::AESDecryption(toDecrypt, key, iv), plain);
    EXPECT_EQ(Security::GetStreamMD5(toDigest), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_THROW(Security::RSAEncryption_Public("x", "<RSAKeyValue/>"), std::runtime_error);
}

TEST(Utility, ClassesAreFoundByTheirFullNames) {
    EXPECT_TRUE(Utility::Assembly::GetType("Framework.Runtime.Procedure.ProcedureMain"));
    EXPECT_FALSE(Utility::Assembly::GetType("ProcedureMain"));
    EXPECT_THROW(Utility::Assembly::GetType(""), FrameworkException);
    EXPECT_THROW(Utility::Json::ToObject<std::vector<int>>("[1,"), std::runtime_error);
}
