#pragma once

#include "SceneBehaviourSingleton.h"

namespace Trevalo
{
/// Runs routines that must outlive scenes, for plain objects above all.
class TaskletHost : public SceneBehaviourSingleton<TaskletHost>
{
public:
    static inline engine::Event<bool> ApplicationPause;

    /// An ended one when the host no longer exists.
    static engine::RunningRoutine HostTasklet(engine::Routine routine);
    static void StopHostedTasklets();
    static void StopHostedTasklet(engine::RunningRoutine routine) { routine.Stop(); }

protected:
    void OnPause(bool paused) override { ApplicationPause.Raise(paused); }
};
}
