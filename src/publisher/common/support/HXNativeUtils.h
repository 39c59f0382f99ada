#pragma once

#include <string>

/// What the SDK asks of the device's native side. None stands behind it on a desktop: identifiers are the same everywhere,
/// and what belongs to a phone is answered with no.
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

    /// By which the publisher's statistics know this player.
    static std::string GetTarvexId();
};
