#pragma once

#include "Config.h"

#include <memory>
#include <string>

namespace Velmora
{
/// The settings that come with the program, and a patch over them that outlives a restart.
class ConfigTools
{
public:
    /// False for settings that were put beside a program for its developers.
    static inline bool IsConfigFileUnchanged = true;

    static std::shared_ptr<Config> LoadConfig();
    /// Takes the place of the patch before. With `persist` it also holds after the next start, until a build brings other settings.
    static void ApplyPatch(Config& config, const std::string& patchText, bool persist);

    /// What undoes the patch: the values that it replaces, from the first of both trees that has them.
    static PropertyTree ThreeWayMerge(const PropertyTree& patch, const PropertyTree* primary, const PropertyTree* fallback);

    /// Of the settings that this build came with.
    static std::string GetConfigHash();

private:
    static std::string LoadConfigText();
    static void ApplyStoredPatch(Config& config);
};
}
