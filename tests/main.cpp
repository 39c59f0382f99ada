#include "engine/TestContent.h"
#include "engine/TestServices.h"

#include <gtest/gtest.h>

#include <iostream>

namespace
{
/// Prints the log lines that a test has kept as soon as it fails.
class LogPrinter : public testing::EmptyTestEventListener
{
    void OnTestPartResult(const testing::TestPartResult& result) override
    {
        if (const auto* log = dynamic_cast<const engine::TestLog*>(&engine::Log()); log && result.failed())
            for (const std::string& line : log->lines)
                std::cout << "  log: " << line << '\n';
    }
};
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LogPrinter);
    engine::TestContent::Use({});
    return RUN_ALL_TESTS();
}
