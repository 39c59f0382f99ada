#pragma once

#include <future>
#include <memory>
#include <system_error>
#include <utility>

namespace engine
{
/// Works beside the game. When the system has no thread left, the work is done before this returns: nobody waits for ever.
template <class Work>
auto Aside(Work work)
{
    const auto shared = std::make_shared<Work>(std::move(work)); // a refused thread takes what it was given with it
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
