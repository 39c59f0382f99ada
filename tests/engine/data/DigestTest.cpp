/*
 * Checks MD5, Base64 and RSA signatures against fixed expected values. Bytes() turns readable
 * texts into the byte vectors that the functions take and return.
 */
#include "engine/data/Digest.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
std::vector<std::byte> Bytes(std::string_view text)
{
    const auto bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}
}

TEST(Digest, Md5OfTexts)
{
    EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(Digest, Base64IsStrict)
{
    // The last text needs both '+' and '/', the two characters of the alphabet that are neither
    // letters nor digits.
    for (const auto& [text, encoded] : {std::pair{"", ""}, {"M", "TQ=="}, {"Ma", "TWE="}, {"Man", "TWFu"}, {"\xff\xef?x", "/+8/eA=="}})
    {
        EXPECT_EQ(ToBase64(Bytes(text)), encoded);
        EXPECT_EQ(FromBase64(encoded), Bytes(text)) << encoded;
    }
    // Refused are missing or misplaced padding, spaces, characters of other alphabets and data
    // after the padding. "TR==" is refused because the last four bits of R are not zero, so it
    // would be a second spelling of "TQ==".
    for (const char* text : {"TQ", "TQ=", "T===", "TR==", "TQ==TQ==", "TW u", "=TQ=", "TWE-"})
        EXPECT_FALSE(FromBase64(text)) << text;
}

TEST(Digest, ChecksSignatures)
{
    const RsaKey key{*FromBase64("supTO16jKyP3wwbhj33qgRallMJIt7o6yWH5Lo4NT74kuOq9XbrXsLIswP/vlXX/uye1pBJU9gSaiiCev+O0q1cX"
                                 "jG75I0UpZYQ9kCLzv4XSlf+P3TKQ8WWBKu+q1zUsi66LHTk+KzWCvmUFWVShZEdQDUpvFiB2BnFKpgL4Zj0="),
                     Bytes(std::string_view("\1\0\1", 3))};
    std::vector<std::byte> signature =
        *FromBase64("NK1NTPWwq+rnf/yizsQua8CMi5DVC+Pjj57D3qJ2PjbIfhf4DIgT4SSWDXx4CiXPb84Di3KLKRbC+gGd2MD9x2ba"
                    "LU0WJpqpFQtgmIkf69JdTTtVlyxVozfPPu7DR9LcJIN3HY7xaFa0TB+P0SIg9WPmfC8KZC+WPuu2/HQ8sWE=");
    EXPECT_TRUE(IsSignedBy(key, Bytes("receipt"), signature));
    EXPECT_FALSE(IsSignedBy(key, Bytes("Receipt"), signature));
    signature.pop_back();
    EXPECT_FALSE(IsSignedBy(key, Bytes("receipt"), signature));
    EXPECT_FALSE(IsSignedBy({}, Bytes("receipt"), signature));
}
}
