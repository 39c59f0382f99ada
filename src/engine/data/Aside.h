#pragma once

#include <future>
#include <memory>
#include <system_error>
#include <utility>

namespace engine
{
/// Runs work on another thread and returns its future. If the system refuses a thread, the work is done before this returns.
template <class Work>
auto Aside(Work work)
{
    const auto shared = std::make_shared<Work>(std::move(work)); // shared: if std::async fails, it destroys what it was given
    const auto run = [shared] { return (*shared)(); };
    try
    {
        return std::async(std::launch::async, run);
    }
    catch (const std::system_error&)
    {
        std::packaged_task now(run);
        now();
        return now.get_future();
    }
}
}
