/*
 * Names the settings' fields for the reader and keeps sections that were handed out as objects in
 * step with the tree. `Update` patches the tree first, then refills those objects, and raises
 * `ObjectChanged` last, so its listeners find the new values in the objects they hold.
 */
#include "Config.h"

#include "Log.h"
#include "engine/data/Json.h"
#include "engine/scene/ValueReader.h"

namespace Velmora
{
void ServicesConfig::Describe(engine::Fields<ServicesConfig>& fields)
{
    using C = ServicesConfig;
    fields.Add<&C::advertsServiceType, &C::audioServiceType, &C::dataServiceType, &C::localeServiceType, &C::loggerConfiguratorServiceType,
               &C::pluginsServiceType, &C::stateServiceType, &C::storeServiceType, &C::storeNativeServiceType>();
}

void ServicesFacadeConfig::Describe(engine::Fields<ServicesFacadeConfig>& fields)
{
    using C = ServicesFacadeConfig;
    fields.Add<&C::initializeCoreAutomatically, &C::remoteConfigHandlerTypeName, &C::waitForRemoteConfig, &C::coreInitScenePath,
               &C::servicesConfig, &C::ignoredInitializationFailureTypes>();
}

void PluginsRemoteHandlerConfig::Describe(engine::Fields<PluginsRemoteHandlerConfig>& fields)
{
    fields.Add<&PluginsRemoteHandlerConfig::coreDiffKey>();
}

void Config::Update(const PropertyTree& patch)
{
    PropertyTree::Update(patch);
    // One pass does two jobs: each callback refills its section, and those whose section no longer
    // exists are removed.
    std::erase_if(living, [](const auto& bringUpToDate) { return bringUpToDate(); });
    ObjectChanged.Raise();
}

bool Config::Fill(const std::string& key, const engine::FieldTable& fields, void* object) const
{
    const PropertyTree* tree = GetPropertyTree(key);
    if (!tree)
    {
        Log::InfoFormat("Could not find property tree data under {0}. Defaulting values!", {key});
        // A missing section is no error: nothing is written, so a new object keeps its defaults.
        return true;
    }
    engine::ValueReader reader;
    reader.ReadFields(fields, object, Json::ForFields(*tree, fields), key);
    for (const std::string& error : reader.errors)
        Log::ErrorFormat("Error while deserializing config for key {0}:\n{1}. Defaulting values", {key, error});
    // One misfit is enough for false. On a first reading the caller then also discards the values
    // that did fit.
    return reader.errors.empty();
}
}
