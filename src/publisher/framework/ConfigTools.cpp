/*
 * Builds the settings from the program's own text and lays at most one kept patch over them.
 * Beside that patch lies a counter-patch with the values it replaced, and two preferences identify
 * the patch and the build it was made for. A new patch is applied together with the undoing of the
 * previous one, so that patches don't pile up.
 */
#include "ConfigTools.h"

#include "Log.h"
#include "engine/data/Digest.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Path.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "publisher/common/support/BuildInfo.h"

using engine::Preferences;

namespace Velmora
{
namespace
{
constexpr const char* lastPatchId = "Core_LastPatchId";
constexpr const char* patchedConfigHash = "Core_PatchedConfigHash";

std::string InPlayersFolder(const char* file) { return engine::JoinPath(engine::Files().persistentData, file); }
std::string LastPatch() { return InPlayersFolder("lastPatch.json"); }
std::string LastCounterPatch() { return InPlayersFolder("lastCounterPatch.json"); }

void ForgetPatch()
{
    for (const char* key : {lastPatchId, patchedConfigHash})
        Preferences().SetText(key, "");
    engine::DeleteFile(LastPatch());
    engine::DeleteFile(LastCounterPatch());
}

void KeepPatch(const std::string& text, const PropertyTree& counterPatch)
{
    std::string error;
    // The counter-patch is written first, because the existence of lastPatch.json tells the other
    // methods that a patch is kept.
    if (!engine::WriteFile(LastCounterPatch(), Json::GetJsonFromPropertyTree(counterPatch), &error) ||
        !engine::WriteFile(LastPatch(), text, &error))
        return Log::ErrorFormat("The patch can't be kept: {0}", {error});
    Preferences().SetText(lastPatchId, engine::Md5(text));
    Preferences().SetText(patchedConfigHash, ConfigTools::GetConfigHash());
}

std::optional<PropertyTree> Read(const std::string& file)
{
    const std::optional<std::string> text = engine::ReadText(file);
    // An empty file counts as unreadable, just like a missing one.
    return text && !text->empty() ? Json::TryRead(*text) : std::nullopt;
}

bool IsDevelopmentBuild()
{
    const auto build = BuildVersionInfo::LoadBuildInfo();
    return build && build->BuildType == BuildVersionInfo::BuildInfoType::DEVELOPMENT;
}
}

std::string ConfigTools::GetConfigHash() { return CORE_CONFIG_HASH; }

std::string ConfigTools::LoadConfigText()
{
    const std::string own = engine::JoinPath(engine::Files().streamingAssets, "Core/config.json");
    // Only development builds take settings from beside the program. If that file can't be read,
    // the built-in ones are used.
    if (engine::FileExists(own) && IsDevelopmentBuild())
        if (const std::optional<std::string> text = engine::ReadText(own))
            return *text;
    const std::shared_ptr<std::string> text = engine::Resources().Load<std::string>("Core/config");
    if (!text)
        Log::Warning("Local config not found");
    return text ? *text : "";
}

std::shared_ptr<Config> ConfigTools::LoadConfig()
{
    const std::string text = LoadConfigText();
    // If no settings were found at all, they count as unchanged.
    IsConfigFileUnchanged = text.empty() || engine::Md5(text) == GetConfigHash();
    const auto config = std::make_shared<Config>(Json::GetPropertyTreeFromJson(text));
    if (engine::FileExists(LastPatch()))
        ApplyStoredPatch(*config);
    return config;
}

void ConfigTools::ApplyStoredPatch(Config& config)
{
    // The patch and its counter-patch were made against the settings of another build, so neither
    // fits these.
    if (Preferences().Text(patchedConfigHash) != GetConfigHash())
        return ForgetPatch();
    if (const std::optional<PropertyTree> patch = Read(LastPatch()))
        return config.Update(*patch);
    Log::Error("The kept patch can't be read and is dropped");
    ForgetPatch();
}

void ConfigTools::ApplyPatch(Config& config, const std::string& patchText, bool persist)
{
    const bool isPatched = engine::FileExists(LastPatch());
    // The texts are compared by hash, so even a difference in spacing makes a patch new.
    if (isPatched && Preferences().Text(lastPatchId) == engine::Md5(patchText))
        return Log::Info("New patch is identical to currently applied one");
    const PropertyTree patch = Json::GetPropertyTreeFromJson(patchText);
    PropertyTree change;
    // Otherwise `change` stays empty, and there is nothing to undo.
    if (isPatched && Preferences().Text(patchedConfigHash) == GetConfigHash())
    {
        const std::optional<PropertyTree> undoing = Read(LastCounterPatch());
        if (!undoing)
            return Log::Error("Can't load last patch's counter-patch. To prevent data corruption, merge won't happen!");
        change = *undoing;
    }
    // Must come before both updates, while `change` and `config` still hold the old values. If a
    // setting was 1 and the previous patch made it 2, `change` has the 1, which is kept as the
    // value to return to, and not the 2 in `config`.
    if (persist)
        KeepPatch(patchText, ThreeWayMerge(patch, &change, &config));
    // The new patch goes over the undoing, and `config` gets both in one step, so its listeners
    // are told once.
    change.Update(patch);
    config.Update(change);
}

PropertyTree ConfigTools::ThreeWayMerge(const PropertyTree& patch, const PropertyTree* primary, const PropertyTree* fallback)
{
    PropertyTree merged;
    merged.HasSequentialLayout = patch.HasSequentialLayout;
    // `primary` is asked first, and `fallback` only fills gaps. For a patch of a and b, with a=1
    // in `primary` and a=2, b=4 in `fallback`, the result is a=1, b=4. A key that neither has is
    // left out.
    for (const auto& [key, value] : patch.Properties)
        for (const PropertyTree* tree : {primary, fallback})
            if (const std::string* old = tree && !merged.ContainsKey(key) ? tree->GetProperty(key) : nullptr)
                merged.AddProperty(key, *old);
    for (const auto& [key, child] : patch.PropertyTrees)
        merged.AddPropertyTree(key, ThreeWayMerge(child, primary ? primary->GetPropertyTree(key) : nullptr,
                                                  fallback ? fallback->GetPropertyTree(key) : nullptr));
    return merged;
}
}
