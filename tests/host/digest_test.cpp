#include "host/digest.h"

#include <gtest/gtest.h>

namespace digest_test {

TEST(Digest, GivesLowerCaseHex) {
    EXPECT_EQ(host::md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(host::md5("10000000012"), "9e11a26d3e4912e6740cfcffe7bddf9c");
    EXPECT_EQ(host::sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
}

TEST(Digest, ReadsBase64AndNothingElse) {
    std::string all;
    for (int i = 0; i < 256; ++i) {
        EXPECT_EQ(host::fromBase64(host::base64(all)), all);
        all += static_cast<char>(i);
    }
    EXPECT_EQ(host::base64("ab"), "YWI=");
    for (const char* wrong : {"YWI", "YWI=YWI=", "YW =", "YWJ=", "====", "Y\nI=", "YWI=\n", "-_-_"})
        EXPECT_FALSE(host::fromBase64(wrong)) << wrong;
}

TEST(Digest, EncodesWhatAddressesCannotHold) {
    EXPECT_EQ(host::percentEncode("a-Z_0.~ &=/\xE8"), "a-Z_0.~%20%26%3D%2F%E8");
}

}  // namespace digest_test
