#pragma once

#include "engine/object/Event.h"

#include <string>

/// What the Tapjoy network's library is asked, and what it tells. There is none for a desktop: this one never connects. A
/// placement is known by its name.
class TapjoyLibrary
{
public:
    using Text = const std::string&;

    virtual ~TapjoyLibrary() = default;
    virtual void Connect(Text) {}
    virtual bool IsConnected() const { return false; }
    virtual void SetSubjectToGdpr(bool) {}
    virtual void EnableDebugOutput() {}
    virtual std::string Version() const { return {}; }
    virtual void RequestContent(Text) {}
    virtual void ShowContent(Text) {}
    virtual bool IsContentReady(Text) const { return false; }     ///< it can be shown now
    virtual bool IsContentAvailable(Text) const { return false; } ///< the request has brought some
    virtual void GetCurrencyBalance() {}
    virtual void SpendCurrency(int) {}
    virtual void TrackEvent(Text, int) {}
    virtual void TrackEvent(Text, Text, Text, int) {} ///< category, name, parameter, value

    // Of a placement
    engine::Event<Text> RequestSucceeded;
    engine::Event<Text> RequestFailed;
    engine::Event<Text> ContentReady;
    engine::Event<Text> ContentShown;
    engine::Event<Text> ContentDismissed;

    engine::Event<> VideoStarted;
    engine::Event<> VideoError;
    engine::Event<> VideoComplete;
    engine::Event<int> CurrencyBalance; ///< points
    engine::Event<int> CurrencyEarned;
    engine::Event<Text> Message; ///< all else, for the log
};
