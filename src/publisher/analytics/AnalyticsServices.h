/*
 * Answers analytics calls with a notice that the platform does not support them, and sends
 * nothing. The methods are virtual, so a derived class can replace those it supports while the
 * others keep giving their notice. Nothing is stored or returned, so calls can come in any order
 * and a caller cannot tell from them that the data was dropped. The enums give the progression,
 * resource and dimension arguments distinct types.
 */
#pragma once

#include "base/util/StringUtils.h"
#include "publisher/common/PlatformNotice.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Counts from 1, so Complete is 2 and Fail is 3. A zero-initialized status matches none of the
// names.
enum class GAProgressionStatus
{
    Start = 1,
    Complete,
    Fail,
};

// Source is 1 and Sink is 2; as above, zero matches no name.
enum class GAResourceFlowType
{
    Source = 1,
    Sink,
};

// Counts from 0, unlike the two enums above, so a zero-initialized value means MusicSettings_On.
// Inserting a name before the end shifts the values after it.
enum class GADimensionDef1
{
    MusicSettings_On,
    MusicSettings_Off,
    AB_level_test_100818,
    AB_level_test_100817,
};

// A separate type for each dimension lets the compiler reject a value handed to the wrong setter.
enum class GADimensionDef2
{
    test2,
};

enum class GADimensionDef3
{
    test3,
};

/// Interface to the platform's own statistics. There are none here; sessions and their events go through HX::Exponea.
class AnalyticsServices
{
public:
    using Text = const std::string&;
    using Texts = std::vector<std::string>;
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    // Virtual so that a derived service can be deleted through a pointer to this class.
    virtual ~AnalyticsServices() = default;

    virtual void LogEvent(Text, const Dictionary&) { PlatformNotice::Warning("METHOD LogEvent IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    virtual void LogGAEvent(const Texts&) { PlatformNotice::Warning("Method LogGAEvent IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    virtual void LogGAEventWithValue(const Texts&, float)
    {
        PlatformNotice::Warning("Method LogGAEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    // An empty optional lets a caller pass no number at all, which stays distinct from passing 0.
    virtual void LogGAProgressionEvent(GAProgressionStatus, Text, Text, Text, std::optional<int>)
    {
        PlatformNotice::Warning("Method LogGAProgressionEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    virtual void LogGAResourcessEvent(GAResourceFlowType, Text, int, Text, Text)
    {
        PlatformNotice::Warning("Method LogGAResourcessEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    virtual void LogGABusinessEvent(Text, int, Text, Text)
    {
        PlatformNotice::Warning("Method LogGABusinessEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    virtual void SetGADimension1(GADimensionDef1) { PlatformNotice::Warning("Method SetGADimension1 IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    virtual void SetGADimension2(GADimensionDef2) { PlatformNotice::Warning("Method SetGADimension2 IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    virtual void SetGADimension3(GADimensionDef3) { PlatformNotice::Warning("Method SetGADimension3 IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    virtual void LogFiksuEvent(Text) { PlatformNotice::Warning("Method LogFiksuEvent IS NOT IMPLEMENTED ON THIS PLATFORM"); }
    // From here on the notices are raised as Info, while the methods above raise Warning.
    virtual void SendView(Text) { PlatformNotice::Info("SendView not implemented for this platform"); }
    virtual void SendEvent(Text, Text, Text, std::int64_t, Text, Text)
    {
        PlatformNotice::Info("SendEvent not implemented for this platform");
    }
    virtual void SendTiming(Text, std::int64_t) { PlatformNotice::Info("SendTiming not implemented for this platform"); }
    virtual void SetKey(Text, Text) { PlatformNotice::Info("SetKey not implemented for this platform"); }
    virtual void EnableAdvertisingIdCollection()
    {
        PlatformNotice::Info("EnableAdvertisingIdCollection not implemented for this platform");
    }
    virtual void ClearKey(Text) { PlatformNotice::Info("ClearKey not implemented for this platform"); }
    virtual void SetDryRun(bool) { PlatformNotice::Info("SetDryRun not implemented for this platform"); }
    virtual void CreateTransaction(Text, Text, float, float, float, Text)
    {
        PlatformNotice::Info("CreateTransaction not implemented for this platform");
    }
    // No transaction is remembered, so here an item needs no earlier CreateTransaction.
    virtual void CreateItem(Text, Text, Text, Text, float, int, Text)
    {
        PlatformNotice::Info("CreateItem not implemented for this platform");
    }
};
