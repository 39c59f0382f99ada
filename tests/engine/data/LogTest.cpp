#include "engine/data/Log.h"

#include <gtest/gtest.h>

/// Log lines may contain texts from servers.
TEST(Log, LeavesTheTerminalAlone)
{
    testing::internal::CaptureStderr();
    engine::LogWriter().Info("a\x1b]0;title\x07\r\xC2\x9B"
                             "2J\tb\n\xC3\xA9");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "a\uFFFD]0;title\uFFFD\uFFFD\uFFFD2J\tb\n\u00E9\n");
}
