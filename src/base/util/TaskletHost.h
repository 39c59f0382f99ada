#pragma once

#include "SceneBehaviourSingleton.h"

namespace Trevalo
{
/// Runs routines that must outlive scenes, mainly for objects that aren't components.
class TaskletHost : public SceneBehaviourSingleton<TaskletHost>
{
public:
    static inline engine::Event<bool> ApplicationPause;

    /// Returns an ended routine if the host no longer exists.
    static engine::RunningRoutine HostTasklet(engine::Routine routine);
    static void StopHostedTasklets();
    static void StopHostedTasklet(engine::RunningRoutine routine) { routine.Stop(); }

protected:
    void OnPause(bool paused) override { ApplicationPause.Raise(paused); }
};
}
