/*
 * Replaces the shaders of materials in the scene according to the device. Two maps meet in
 * changeShaders: materials holds a key for the original shader of each material, and shadersPair
 * holds the replacement for each key. The first is rebuilt when the menu or a level has loaded,
 * the second when the base class applies a rule. Either can come first, so both paths end in
 * changeShaders.
 */
#include "ChangeShadersOnTargetPerformance.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "publisher/startup/ApplicationInitialization.h"

#include <set>

using namespace engine;
using Trevalo::ApplicationInitialization;
using Trevalo::GameManager;
using Trevalo::KeltoSceneManager;

namespace Performance
{
namespace
{
const Registered<ChangeShadersOnTargetPerformance> registered;

/// "Standard_Fade"; other shaders by their names alone.
std::string Key(const std::string& shader, int mode)
{
    // Only these two shaders are told apart by mode, so the mode of a rule for another shader has
    // no effect.
    if (shader != "Standard" && shader != "Standard (Specular setup)")
        return shader;
    // The range is checked before the cast, so that NameOf gets a declared value. Mode 2 of
    // "Standard" gives "Standard_Fade", mode 7 gives "Standard_7".
    return shader + "_" +
           (mode >= 0 && mode <= int(StandardShaderMode::Transparent) ? NameOf(StandardShaderMode(mode)) : std::to_string(mode));
}
}

void Describe(Names<StandardShaderMode>& names)
{
    using enum StandardShaderMode;
    names.Add<Opaque, Cutout, Fade, Transparent>();
}

void ChangeShadersOnTargetPerformance::ShaderQualityPair::Describe(Fields<ShaderQualityPair>& fields)
{
    fields.Add<&ShaderQualityPair::devicePerformance, &ShaderQualityPair::changeToShader>();
}

void ChangeShadersOnTargetPerformance::ShaderDeviceTypePair::Describe(Fields<ShaderDeviceTypePair>& fields)
{
    fields.Add<&ShaderDeviceTypePair::deviceType, &ShaderDeviceTypePair::changeToShader>();
}

void ChangeShadersOnTargetPerformance::ShaderQualityCahnge::Describe(Fields<ShaderQualityCahnge>& fields)
{
    fields.Add<&ShaderQualityCahnge::baseShader, &ShaderQualityCahnge::mode, &ShaderQualityCahnge::shaderQualityPair,
               &ShaderQualityCahnge::shaderDeviceTypePair>();
}

void ChangeShadersOnTargetPerformance::Describe(Fields<ChangeShadersOnTargetPerformance>& fields)
{
    fields.Add<&ChangeShadersOnTargetPerformance::shaderQualityChange>();
}

void ChangeShadersOnTargetPerformance::OnCreate()
{
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { InitQuality(); });
}

void ChangeShadersOnTargetPerformance::InitQuality()
{
    functionality = PerformanceFunctionality::NONE;
    // If the game already exists, its scene may have finished loading before this component could
    // listen, so the handler is called directly.
    if (GameManager::Instance())
        HandleLoadSceneFinished("");
    else
        On(KeltoSceneManager::LoadSceneFinished, &ChangeShadersOnTargetPerformance::HandleLoadSceneFinished);
    // May call SetParameters before any material is known. The replacements are then kept in
    // shadersPair until LevelLoaded collects the materials.
    ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

void ChangeShadersOnTargetPerformance::HandleLoadSceneFinished(const std::string& sceneName)
{
    // The menu has no level to wait for, so its materials are collected at once. In other scenes
    // that waits for the game's LevelLoaded; without a game, nothing is done.
    if (KeltoSceneManager::SceneEquals(sceneName, KeltoSceneManager::MenuSceneName))
        LevelLoaded();
    else if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] { LevelLoaded(); });
}

void ChangeShadersOnTargetPerformance::LevelLoaded()
{
    // Has to come first, since changeShaders goes through the list made here.
    UpdateStageObjectList();
    changeShaders();
}

void ChangeShadersOnTargetPerformance::UpdateStageObjectList()
{
    std::map<std::shared_ptr<Material>, std::string> found;
    for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>())
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
            if (material && !found.contains(material))
            {
                // A known material keeps its first key, because its present shader may already be
                // a replacement. If "Standard_Fade" was replaced by shader X, a new key would be
                // "X" and the rules for "Standard_Fade" would no longer match.
                const auto known = materials.find(material);
                found[material] = known == materials.end() ? Key(material->Shader().name, int(material->Float("_Mode"))) : known->second;
            }
    // Drops materials that no renderer uses now, and with them the shared ownership that kept them
    // alive.
    materials = std::move(found);
}

void ChangeShadersOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality)
{
    localParameters = {.functionalityType = PerformanceFunctionality::QUALITY_SETTINGS};
    // One rule per class or device is enough, because it carries only the name and SetParameters
    // gathers the pairs. Two shader changes with a pair for Slow give a single rule with the value
    // "Slow".
    std::set<DevicePerformanceClass> classes;
    std::set<iOSDeviceType> devices;
    for (const ShaderQualityCahnge& change : shaderQualityChange)
    {
        for (const ShaderQualityPair& pair : change.shaderQualityPair)
            if (classes.insert(pair.devicePerformance).second)
                localParameters.Add(pair.devicePerformance, qualityChagned, NameOf(pair.devicePerformance));
        for (const ShaderDeviceTypePair& pair : change.shaderDeviceTypePair)
            if (devices.insert(pair.deviceType).second)
                localParameters.Add(pair.deviceType, deviceTypeChanged, NameOf(pair.deviceType));
    }
}

bool ChangeShadersOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    // Collected separately, so that a conflict leaves the replacements in force untouched.
    std::map<std::string, std::string> wanted;
    bool isClear = true;
    const auto take = [&](const ShaderQualityCahnge& change, const std::string& to) {
        // The insertion stands before isClear so that it runs even after a conflict. A second pair
        // for the same key is a conflict even if it names the same shader.
        isClear = wanted.emplace(Key(change.baseShader, int(change.mode)), to).second && isClear;
    };
    // If both parameters are present, only the class is considered. Names are compared exactly.
    const auto quality = parameters.find(qualityChagned), device = parameters.find(deviceTypeChanged);
    for (const ShaderQualityCahnge& change : shaderQualityChange)
        if (quality != parameters.end())
        {
            for (const ShaderQualityPair& pair : change.shaderQualityPair)
                if (NameOf(pair.devicePerformance) == quality->second)
                    take(change, pair.changeToShader);
        }
        else if (device != parameters.end())
            for (const ShaderDeviceTypePair& pair : change.shaderDeviceTypePair)
                if (NameOf(pair.deviceType) == device->second)
                    take(change, pair.changeToShader);
    if (!isClear)
    {
        Log().Error("One shader has two replacements for the same device");
        return false;
    }
    // Replaces the whole map, so pairs from an earlier class don't linger.
    shadersPair = std::move(wanted);
    return changeShaders();
}

/// True when a material in use has a replacement.
bool ChangeShadersOnTargetPerformance::changeShaders()
{
    bool hasChanged = false;
    for (const auto& [material, key] : materials)
        if (const auto found = shadersPair.find(key); found != shadersPair.end())
            if (const Shader* shader = Shader::Find(found->second))
            {
                // Set even if the material already has its replacement. Otherwise a repeated run
                // would report failure and the base class would go on from the device rule to the
                // class rule.
                hasChanged = true;
                if (&material->Shader() != shader)
                    material->SetShader(*shader);
            }
    return hasChanged;
}
}
