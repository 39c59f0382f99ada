#pragma once

#include "Config.h"

#include <memory>
#include <string>

namespace Velmora
{
/// Loads the settings that come with the program, and the patch over them, which survives a restart.
class ConfigTools
{
public:
    /// False if a developer has put other settings beside the program.
    static inline bool IsConfigFileUnchanged = true;

    static std::shared_ptr<Config> LoadConfig();
    /// Replaces the previous patch. With `persist` the new one also applies after a restart, until a build has other settings.
    static void ApplyPatch(Config& config, const std::string& patchText, bool persist);

    /// Creates the patch that undoes `patch`: the values that it replaces, from `primary` or else from `fallback`.
    static PropertyTree ThreeWayMerge(const PropertyTree& patch, const PropertyTree* primary, const PropertyTree* fallback);

    /// Hash of the settings that this build came with.
    static std::string GetConfigHash();

private:
    static std::string LoadConfigText();
    static void ApplyStoredPatch(Config& config);
};
}
