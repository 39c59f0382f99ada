/*
 * Counts calls in a saved preference and lets one through when the count reaches the configured
 * interval, then starts over at 0.
 */
#include "IntervalAction.h"

#include "base/preferences/RemotePrefsAgent.h"

using PluginAgents::RemotePrefsAgent;

bool IntervalAction::CanDoAction()
{
    const int count = RemotePrefsAgent::GetInt(IntervalPrefName) + 1;
    const int interval = HubrexUtil::GetRemoteParameterInt(RemoteParamName, DefaultInterval);
    // With an interval of 3 and a saved count of 0, three calls give false, false, true.
    const bool isDue = interval >= 1 && count >= interval;
    RemotePrefsAgent::SetInt(IntervalPrefName, isDue ? 0 : count);
    return isDue;
}

void IntervalAction::Reset() { RemotePrefsAgent::SetInt(IntervalPrefName, 0); }

void IntervalAction::DecrementActionCount() { RemotePrefsAgent::SetInt(IntervalPrefName, RemotePrefsAgent::GetInt(IntervalPrefName) - 1); }
