/*
 * Turns the moment chosen by When() into calls of SetState during creation, enabling and start,
 * after Listen has subscribed to further events.
 */
#include "Condition.h"

namespace Trevalo
{
void Condition::OnCreate()
{
    Listen();
    const Asks when = When();
    if (when == Asks::AtStart)
        return;
    // This subscription stays, because the application can be initialised repeatedly; the one
    // below ends after its first event.
    if (when == Asks::AtEveryRefresh)
        On(ApplicationInitialization::InitializedEvent, [this] { SetState(); });
    else if (!ApplicationInitialization::IsInitialized())
        Once(ApplicationInitialization::InitializedEvent, [this] { SetState(); });
}

void Condition::OnEnable()
{
    const Asks when = When();
    if (when == Asks::Always || when == Asks::AtEveryRefresh || (when == Asks::WhenReady && ApplicationInitialization::IsInitialized()))
        SetState();
}

void Condition::OnStart()
{
    if (When() == Asks::AtStart)
        SetState();
}
}
