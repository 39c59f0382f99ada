#pragma once

#include "VersionNumber.h"
#include "base/util/StringUtils.h"

/// The SDK's first settings, from the property list that comes with the program.
class PlistLocalConfig
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    static PlistLocalConfig& Instance();

    std::string AppID;
    std::string XmlUrl; ///< where the downloaded configuration is
    VersionNumber ActualAppVersion;

    /// Applies what concerns the SDK itself, and gives all entries. Without a required one the program ends.
    Dictionary LoadAndParsePlist(std::string_view plistText);
    /// The entries alone; none when the text is no property list.
    static std::optional<Dictionary> LoadPlist(std::string_view plistText);

    /// For testers: another address for the configuration, at the next start or at every one.
    static void SetNewStartConfigForTest(bool onlyOnce, const std::string& configName);
    static void CancelNewStartConfigForTest();
    /// The tester's address, if there is one. That of a single start is used up.
    static std::optional<std::string> TakeStartConfigForTest();

private:
    bool ParsePlist(const Dictionary& plist);
};
