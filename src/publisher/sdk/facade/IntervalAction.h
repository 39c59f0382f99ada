#pragma once

#include "HubrexUtil.h"
#include "base/preferences/PrefKey.h"

/// Lets something happen only every so many times. The count is saved across restarts.
class IntervalAction
{
public:
    IntervalAction(PrefNamesInt counter, RemoteParamName remoteInterval, int defaultInterval)
        : IntervalPrefName(counter), RemoteParamName(remoteInterval), DefaultInterval(defaultInterval)
    {
    }

    /// Counts this call too. With an interval of 0 or less it always returns false.
    bool CanDoAction();
    void Reset();
    void DecrementActionCount();

private:
    PrefKey IntervalPrefName;
    ::RemoteParamName RemoteParamName;
    int DefaultInterval;
};
