/*
 * Checks the text helpers by example, and the typed readers by both their results and what they
 * log.
 */
#include "base/util/StringUtils.h"

#include "base/util/TXLogger.h"
#include "engine/TestServices.h"

#include <gtest/gtest.h>

using HX::Utils::StringUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

TEST(StringUtils, CleansTexts)
{
    EXPECT_EQ(StringUtils::RemoveWhitespaces("a b\tc\n"), "abc");
    EXPECT_FALSE(StringUtils::HasWhitespaces("abc\r"));
    // The second argument is cut from the start and the third from the end; the dash inside stays.
    EXPECT_EQ(StringUtils::TrimString("--a-b..", "-", "."), "a-b");
    // A text trimmed to nothing is still a value, whereas an empty input yields none.
    EXPECT_EQ(StringUtils::TrimString("---", "-", "."), "");
    EXPECT_FALSE(StringUtils::TrimString("", "-", "."));

    const std::string links = "http://www.a.b, ftp://c";
    const std::string changed = StringUtils::ChangeLinkPrefixes(links);
    EXPECT_EQ(changed, "htpt://wuwu.a.b, fpt://c");
    // The changed prefixes no longer match, so a second pass alters nothing.
    EXPECT_EQ(StringUtils::ChangeLinkPrefixes(changed), changed);
}

TEST(StringUtils, ReadsTypedValues)
{
    engine::TestServices services;
    // A static switch, turned off at the end so that it doesn't stay on for other tests.
    TXLogger::DEBUG = true;
    const StringUtils::Dictionary settings = {{"on", "TRUE"}, {"size", "2.5"}, {"level", "normal"}, {"word", "xyz"}};
    EXPECT_EQ(StringUtils::TryParseBool(settings, "on"), true);
    EXPECT_FALSE(StringUtils::TryParseBool(settings, "missing"));
    EXPECT_EQ(StringUtils::TryParseFloat(settings, "size"), 2.5f);
    EXPECT_FALSE(StringUtils::TryParseFloat(settings, "word"));
    EXPECT_EQ(StringUtils::TryParseEnum<HXLogLevel>(settings, "level"), HXLogLevel::NORMAL);
    EXPECT_EQ(StringUtils::TryGetEnum<HXLogLevel>("4"), HXLogLevel::HIGHEST);
    EXPECT_FALSE(StringUtils::TryGetEnum<HXLogLevel>("7"));
    // Neither the missing key nor the failed float nor the unknown number 7 wrote a line.
    EXPECT_TRUE(services.log->lines.empty());
    EXPECT_FALSE(StringUtils::TryParseEnum<HXLogLevel>(settings, "word"));
    EXPECT_EQ(services.log->lines.size(), 1u) << "a text that can't be a value is told";
    TXLogger::DEBUG = false;
}
