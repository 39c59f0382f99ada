/*
 * Verifies one fixed signature against the right text and key, then against altered ones that must
 * be refused.
 */
#include "base/util/HXSecurityUtils.h"

#include "engine/TestWorld.h"

#include <gtest/gtest.h>

namespace HX::Utils
{
TEST(HXSecurityUtils, OnlyTheKeysOwnerCanSign)
{
    const engine::TestWorld world;
    const std::string key =
        "MIGfMA0GCSqGSIb3DQEBAQUAA4GNADCBiQKBgQCy6lM7XqMrI/fDBuGPfeqBFqWUwki3ujrJYfkujg1PviS46r1dutewsizA/++Vdf+7J7WkElT2"
        "BJqKIJ6/47SrVxeMbvkjRSllhD2QIvO/hdKV/4/dMpDxZYEq76rXNSyLrosdOT4rNYK+ZQVZVKFkR1ANSm8WIHYGcUqmAvhmPQIDAQAB";
    const std::vector<std::byte> signature =
        *engine::FromBase64("NK1NTPWwq+rnf/yizsQua8CMi5DVC+Pjj57D3qJ2PjbIfhf4DIgT4SSWDXx4CiXPb84Di3KLKRbC+gGd2MD9x2b"
                            "aLU0WJpqpFQtgmIkf69JdTTtVlyxVozfPPu7DR9LcJIN3HY7xaFa0TB+P0SIg9WPmfC8KZC+WPuu2/HQ8sWE=");
    // Data and key vary, while the signature stays the same.
    const auto isSigned = [&](std::string_view data, std::string_view keyText) {
        return HXSecurityUtils::VerifyRSADataWithSHA256(std::as_bytes(std::span(data)), signature, keyText);
    };
    EXPECT_TRUE(isSigned("receipt", key));
    EXPECT_FALSE(isSigned("Receipt", key));
    // Steps of four keep each shortened key a whole number of Base64 groups, so broken grouping
    // isn't what gets it refused. The loop starts with no key at all and stops before the full
    // one.
    for (std::size_t length = 0; length < key.size(); length += 4)
        EXPECT_FALSE(isSigned("receipt", key.substr(0, length))) << length;
}
}
