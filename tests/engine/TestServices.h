#pragma once

#include "TestFolder.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Random.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/WallClock.h"
#include "engine/input/InputSource.h"

#include <algorithm>
#include <string>
#include <vector>

namespace engine
{
/// Time that passes only when a test says so.
class TestClock : public WallClock
{
public:
    std::chrono::nanoseconds now{};
    std::chrono::nanoseconds calendar = std::chrono::sys_days(std::chrono::year(2024) / 5 / 31).time_since_epoch();
    std::chrono::seconds localOffset = std::chrono::hours(2);

    /// Advances both clocks.
    void Advance(std::chrono::nanoseconds time)
    {
        now += time;
        calendar += time;
    }

    std::chrono::nanoseconds Steady() const override { return now; }
    std::chrono::nanoseconds Calendar() const override { return calendar; }
    std::chrono::seconds LocalOffset(std::chrono::seconds) const override { return localOffset; }
};

/// Keeps the log lines instead of printing them: "warning: text".
class TestLog : public LogWriter
{
public:
    std::vector<std::string> lines;

    bool Has(std::string_view line) const { return std::ranges::find(lines, line) != lines.end(); }

protected:
    void Print(LogType type, std::string_view message, std::string_view) override
    {
        static constexpr const char* prefixes[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
        lines.push_back(prefixes[int(type)] + std::string(message));
    }
};

/// Isolates the test while this object exists: preferences in memory, files in a temporary folder, a clock that only the test advances, and
/// a fixed random seed. Resources are the real ones.
class TestServices
{
public:
    TestServices()
    {
        Services& services = Services::Current();
        services.clock = clock;
        services.random = random;
        services.log = log;
        services.files = files;
        services.preferences = preferences;
        services.http = nullptr; // created again on first use
        services.system = system;
        services.input = input;
        for (std::string* path : {&files->persistentData, &files->temporaryCache, &files->applicationData, &files->streamingAssets})
        {
            *path = folder / std::to_string(path - &files->persistentData);
            std::filesystem::create_directory(*path);
        }
        system->openInBrowser = [this](const std::string& address) {
            opened.push_back(address);
            return true;
        };
    }
    ~TestServices() { Services::Current() = before; }
    TestServices(const TestServices&) = delete;
    TestServices& operator=(const TestServices&) = delete;

private:
    const Services before = Services::Current();

public:
    const TestFolder folder;
    const std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
    const std::shared_ptr<RandomSource> random = std::make_shared<RandomSource>(1);
    const std::shared_ptr<TestLog> log = std::make_shared<TestLog>();
    const std::shared_ptr<FileStore> files = std::make_shared<FileStore>();
    const std::shared_ptr<PreferenceStore> preferences = std::make_shared<PreferenceStore>();
    const std::shared_ptr<SystemInfo> system = std::make_shared<SystemInfo>();
    const std::shared_ptr<InputSource> input = std::make_shared<InputSource>();
    std::vector<std::string> opened; ///< pages opened in the browser
};
}
