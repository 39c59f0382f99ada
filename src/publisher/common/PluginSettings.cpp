/*
 * Tells the engine's object system which fields the plug-in settings have. EnabledPlugins is the
 * outermost type: its lists hold PluginConfig objects, and each of those points to a
 * PluginDefinition.
 */
#include "PluginSettings.h"

#include "engine/object/KnownTypes.h"

namespace TXSDK::Settings
{
namespace
{
// Names only the outermost type; the other two are reached through its lists.
const engine::KnownValue<EnabledPlugins> known;
}

void PluginDefinition::Describe(engine::Fields<PluginDefinition>& fields)
{
    using D = PluginDefinition;
    // A field added to the struct has to be added here too.
    fields.Add<&D::name, &D::path, &D::disableDefine, &D::tag, &D::defaultInitValue, &D::referenceCount, &D::isAndroidLibrary,
               &D::uniqueDefinitionId>();
}

void PluginConfig::Describe(engine::Fields<PluginConfig>& fields)
{
    using C = PluginConfig;
    fields.Add<&C::pluginDefinition, &C::isEnabled, &C::cachedName, &C::tag, &C::defaultInitValue, &C::isRequired, &C::cachedPluginId,
               &C::stagedToRemove>();
}

void EnabledPlugins::Describe(engine::Fields<EnabledPlugins>& fields)
{
    using E = EnabledPlugins;
    fields.Add<&E::iOSPlugins, &E::tvOSPlugins, &E::androidPlugins, &E::amazonPlugins, &E::windowsPlugins, &E::webplayerPlugins,
               &E::autoUpdateAppId, &E::enableMultidex, &E::disableBackup, &E::sdkTargetVersion>();
}
}
