#pragma once

#include "VersionNumber.h"
#include "base/util/StringUtils.h"

/// The SDK's initial settings, from the property list that comes with the program.
class PlistLocalConfig
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    static PlistLocalConfig& Instance();

    std::string AppID;
    std::string XmlUrl; ///< address of the remote configuration
    VersionNumber ActualAppVersion;

    /// Applies the SDK's own settings and returns all entries. If a required one is missing, the program quits.
    Dictionary LoadAndParsePlist(std::string_view plistText);
    /// Only reads the entries; none if the text is no property list.
    static std::optional<Dictionary> LoadPlist(std::string_view plistText);

    /// For testers: another address for the configuration, at the next start or at every one.
    static void SetNewStartConfigForTest(bool onlyOnce, const std::string& configName);
    static void CancelNewStartConfigForTest();
    /// The testers' address, if there is one. One for a single start is deleted.
    static std::optional<std::string> TakeStartConfigForTest();

private:
    bool ParsePlist(const Dictionary& plist);
};
