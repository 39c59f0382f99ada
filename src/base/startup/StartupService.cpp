/*
 * Collects init functions by step and runs them in that order; those of the same step run in the
 * order they were registered. BeforeSdk is the lowest step, so its upper bound splits the list
 * into the two parts.
 */
#include "StartupService.h"

#include "engine/data/Log.h"

#include <exception>
#include <map>
#include <string>

namespace Trevalo
{
namespace
{
using Services = std::multimap<StartupStep, StartupService::Init>;

// A local static exists from the first registration on, whichever source file's service is
// constructed first.
Services& All()
{
    static Services services; // filled before main() begins
    return services;
}

void Run(Services::const_iterator from, Services::const_iterator to)
{
    for (; from != to; ++from)
        try
        {
            from->second();
        }
        catch (const std::exception& error)
        {
            engine::Log().Exception(std::string("A service could not be set up: ") + error.what());
        }
}
}

StartupService::StartupService(StartupStep step, Init init) { All().emplace(step, init); }

void StartupService::InitBeforeSdk() { Run(All().begin(), All().upper_bound(StartupStep::BeforeSdk)); }
void StartupService::InitAll() { Run(All().upper_bound(StartupStep::BeforeSdk), All().end()); }
}
