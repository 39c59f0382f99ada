#pragma once

#include "HubrexUtil.h"
#include "base/preferences/PrefKey.h"

/// Lets something happen only every so many times, counted from one start of the game to the next.
class IntervalAction
{
public:
    IntervalAction(PrefNamesInt counter, RemoteParamName remoteInterval, int defaultInterval)
        : IntervalPrefName(counter), RemoteParamName(remoteInterval), DefaultInterval(defaultInterval)
    {
    }

    /// Counts this time too. An interval of 0 or less: never.
    bool CanDoAction();
    void Reset();
    void DecrementActionCount();

private:
    PrefKey IntervalPrefName;
    ::RemoteParamName RemoteParamName;
    int DefaultInterval;
};
