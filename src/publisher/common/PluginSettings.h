#pragma once

#include "engine/object/Fields.h"

#include <memory>
#include <string>
#include <vector>

/// Which plug-ins a build of the SDK includes, for the build tools. The running program doesn't read this.
namespace TXSDK::Settings
{
struct PluginDefinition
{
    std::string name;
    std::string path;
    std::string disableDefine; ///< preprocessor symbol that excludes the plug-in
    std::string tag;
    int defaultInitValue = 1;
    int referenceCount = 0;
    bool isAndroidLibrary = true;
    int uniqueDefinitionId = 0;

    static void Describe(engine::Fields<PluginDefinition>& fields);
};

struct PluginConfig
{
    std::shared_ptr<PluginDefinition> pluginDefinition;
    bool isEnabled = false;
    std::string cachedName;
    std::string tag;
    int defaultInitValue = 3;
    bool isRequired = false;
    int cachedPluginId = 0;
    bool stagedToRemove = false;

    static void Describe(engine::Fields<PluginConfig>& fields);
};

struct EnabledPlugins
{
    using Plugins = std::vector<std::shared_ptr<PluginConfig>>;

    Plugins iOSPlugins, tvOSPlugins, androidPlugins, amazonPlugins, windowsPlugins, webplayerPlugins;
    bool autoUpdateAppId = true;
    bool enableMultidex = false;
    bool disableBackup = false;
    int sdkTargetVersion = 27;

    static void Describe(engine::Fields<EnabledPlugins>& fields);
};
}
