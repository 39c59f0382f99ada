/*
 * Checks which log lines get through for each debug switch and level, and how a line names the
 * component that wrote it. The logger's settings are static, so the fixture restores them after
 * each test.
 */
#include "base/util/TXLogger.h"

#include "engine/TestWorld.h"

#include <gtest/gtest.h>

using TXSDK::Utils::TXLogger;
using enum TXSDK::Utils::Enums::HXLogLevel;

namespace Shop
{
// Exists for its name: the log shows the namespace and class as Shop.Counter.
class Counter : public engine::Component
{
};
}

class TXLoggerTest : public testing::Test
{
protected:
    engine::TestWorld world;

    void TearDown() override
    {
        TXLogger::DEBUG = false;
        TXLogger::LogLevel = NORMAL;
    }
};

TEST_F(TXLoggerTest, WritesWhatTheLevelLetsThrough)
{
    struct Case
    {
        bool debug;
        TXSDK::Utils::Enums::HXLogLevel level;
        std::vector<std::string> lines;
    };
    // Without the debug switch even warnings are dropped. With it they pass at each level, and
    // Info without a level counts as NORMAL, so plain disappears only at HIGH.
    for (const Case& c : {Case{false, LOW, {}},
                          {true, LOW, {"INFO : low", "INFO : plain", "INFO : high", "warning: WARN : warning"}},
                          {true, NORMAL, {"INFO : plain", "INFO : high", "warning: WARN : warning"}},
                          {true, HIGH, {"INFO : high", "warning: WARN : warning"}}})
    {
        world.log->lines.clear();
        TXLogger::DEBUG = c.debug;
        TXLogger::LogLevel = c.level;
        TXLogger::Info("low", LOW);
        TXLogger::Info("plain");
        TXLogger::Info("high", HIGH);
        TXLogger::Warning("warning");
        EXPECT_EQ(world.log->lines, c.lines);
    }
}

TEST_F(TXLoggerTest, NamesTheWriterWhileItLives)
{
    TXLogger::DEBUG = true;
    const engine::Handle<Shop::Counter> counter = world.New<Shop::Counter>();
    TXLogger::Info("open", counter);
    counter->DestroyNow();
    // The handle outlives its component. The message is still written, only without the name.
    TXLogger::Info("closed", counter);
    EXPECT_EQ(world.log->lines, (std::vector<std::string>{"INFO : Shop.Counter : open", "INFO : closed"}));
}
