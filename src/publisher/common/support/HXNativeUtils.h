#pragma once

#include <string>

/// Queries to the device's native code. A desktop has none: identifiers are the same everywhere, and features of phones are reported as
/// missing.
class HXNativeUtils
{
public:
    static std::string GetIdForVendor() { return "ABBA"; }
    static std::string GetAdvertisingId() { return "ABBA"; }
    static bool IsLimitedAdTracking() { return false; }
    static std::string GetMCC() { return {}; } ///< mobile country code
    static bool IsTablet() { return true; }
    static bool IsWhatsAppAvailable() { return false; }
    static bool CanShowAppstoreInWindow() { return false; }

    /// Id of this player in the publisher's statistics.
    static std::string GetTarvexId();
};
