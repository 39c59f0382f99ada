#pragma once

#include "engine/object/Component.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

/// Asks the publisher's server which of its games the player has, so that none of them is promoted. It asks only if the player allows
/// statistics and the configuration names a server.
class HXIOSApplicationInfo : public engine::Component
{
public:
    static inline engine::Event<> RegisteredAppsUpdatedEvent; ///< both requests have been answered

    static bool AppIsInstalled(const std::string& appId);
    /// The address that opens a game on this device; empty when it isn't known.
    static std::string TranslateAppIdToScheme(const std::string& appId);
    static bool RegisteredAppsUpdated();
    /// Asks again: the player may have been to the store.
    static void UpdateRegisteredApps();

protected:
    void OnCreate() override;

private:
    void UpdateServerAddress();
    void UpdateInstalledApps();
    engine::Routine ReadInstalledApps();
    engine::Routine ReadSchemes();
    engine::Routine RegisterAppInstallation();
    void Finish(bool& isUpdated);

    std::string serverAddress;
    std::string schemeAddress;
    std::vector<std::string> installedApps;
    std::map<std::string, std::string> schemeTranslator;
    bool registeredAppsUpdated = false;
    bool schemeTranslationUpdated = false;
};

/// None if the server's answer is no list of games.
std::optional<std::vector<std::string>> ParseAppList(const std::string& body);
/// Reads lines of the form "id,scheme". A game's first line counts.
std::map<std::string, std::string> ParseSchemes(const std::string& text);
