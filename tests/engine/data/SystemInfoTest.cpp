/*
 * Checks what the engine reports about the machine, which addresses it opens, and how a locale
 * code becomes an English language name.
 */
#include "engine/data/SystemInfo.h"

#include "engine/TestServices.h"
#include "engine/data/Language.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(SystemInfo, KnowsThisMachine)
{
    const SystemInfo info = SystemInfo::OfThisMachine("com.example.game");
    EXPECT_GT(info.memoryMb, 100);
    EXPECT_GE(info.processorCores, 1);
    EXPECT_EQ(info.operatingSystem.substr(0, 6), "Linux ");
    EXPECT_EQ(info.deviceId.size(), 32u);
    // The id belongs to machine and application together: the same name gives it again, another
    // name gives another one.
    EXPECT_EQ(info.deviceId, SystemInfo::OfThisMachine("com.example.game").deviceId);
    EXPECT_NE(info.deviceId, SystemInfo::OfThisMachine("com.example.other").deviceId);
}

TEST(SystemInfo, OpensWebPagesOnly)
{
    // OpenAddress hands accepted addresses to this list, so the last check also shows that none of
    // the refused ones got through.
    const TestServices services;
    EXPECT_TRUE(OpenAddress("https://example.com/a?b=c;d"));
    for (const char* address : {"file:///etc/passwd", "--help", "javascript:1", "http:", "http://a\nb", ""})
        EXPECT_FALSE(OpenAddress(address)) << address;
    EXPECT_EQ(services.opened, std::vector<std::string>{"https://example.com/a?b=c;d"});
}

TEST(Language, ByItsEnglishName)
{
    // Territory, encoding and further choices don't matter: "pl_PL.UTF-8" counts as "pl".
    for (const auto& [code, name] : {std::pair{"pl_PL.UTF-8", "Polish"},
                                     {"de", "German"},
                                     {"C.UTF-8", "English"},
                                     {"en_GB:en", "English"},
                                     {"cs", "Czech"},
                                     {"xx", "Unknown"}})
        EXPECT_EQ(LanguageName(code), name) << code;
}
}
