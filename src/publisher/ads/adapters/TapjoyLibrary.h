#pragma once

#include "engine/object/Event.h"

#include <string>

/// Calls to and events from the Tapjoy network's library. No desktop version exists, so this one never connects. Placements are identified
/// by name.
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
    virtual bool IsContentReady(Text) const { return false; }     ///< can be shown now
    virtual bool IsContentAvailable(Text) const { return false; } ///< the request returned content
    virtual void GetCurrencyBalance() {}
    virtual void SpendCurrency(int) {}
    virtual void TrackEvent(Text, int) {}
    virtual void TrackEvent(Text, Text, Text, int) {} ///< category, name, parameter, value

    // With the placement's name
    engine::Event<Text> RequestSucceeded;
    engine::Event<Text> RequestFailed;
    engine::Event<Text> ContentReady;
    engine::Event<Text> ContentShown;
    engine::Event<Text> ContentDismissed;

    engine::Event<> VideoStarted;
    engine::Event<Text> VideoError; ///< error text
    engine::Event<> VideoComplete;
    engine::Event<int> CurrencyBalance; ///< points
    engine::Event<int> CurrencyEarned;
    engine::Event<Text> Message; ///< anything else, for the log
};
