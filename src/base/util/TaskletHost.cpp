/*
 * Passes routines to the one host component; once that is destroyed, starting returns an ended
 * routine and stopping does nothing.
 */
#include "TaskletHost.h"

namespace Trevalo
{
namespace
{
const engine::Registered<TaskletHost> registered;
}

engine::RunningRoutine TaskletHost::HostTasklet(engine::Routine routine)
{
    const engine::Handle<TaskletHost> host = Instance();
    return host ? host->StartRoutine(std::move(routine)) : engine::RunningRoutine();
}

void TaskletHost::StopHostedTasklets()
{
    if (const engine::Handle<TaskletHost> host = Instance())
        host->StopRoutines();
}
}
