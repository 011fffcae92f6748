#include "host/cipher.h"

#include <gtest/gtest.h>

namespace cipher_test {

TEST(Cipher, OpensOnlyWhatWasSealedWithItsKey) {
    const std::string text = "六千石粮\n";
    const std::string sealed = host::encrypt(text, "key");
    EXPECT_EQ(host::decrypt(sealed, "key"), text);
    EXPECT_EQ(host::decrypt(host::encrypt("", "key"), "key"), "");
    EXPECT_NE(host::encrypt(text, "key"), sealed);

    std::string changed = sealed;
    changed[20] = changed[20] == 'A' ? 'B' : 'A';
    EXPECT_FALSE(host::decrypt(sealed, "other"));
    EXPECT_FALSE(host::decrypt(changed, "key"));
    EXPECT_FALSE(host::decrypt("", "key"));
    EXPECT_FALSE(host::decrypt("no cipher", "key"));
}

}  // namespace cipher_test
