#pragma once

#include "PropertyTree.h"
#include "engine/object/Event.h"
#include "engine/object/Fields.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Velmora
{
/// Class names of the framework's services. An empty name leaves the choice to the framework.
struct ServicesConfig
{
    std::string advertsServiceType;
    std::string audioServiceType;
    std::string dataServiceType;
    std::string localeServiceType;
    std::string loggerConfiguratorServiceType;
    std::string pluginsServiceType;
    std::string stateServiceType;
    std::string storeServiceType;
    std::string storeNativeServiceType;

    static void Describe(engine::Fields<ServicesConfig>& fields);
};

/// The settings under "servicesFacade".
struct ServicesFacadeConfig
{
    bool initializeCoreAutomatically = true;
    std::string remoteConfigHandlerTypeName = "Velmora.Initialization.PluginsRemoteConfigHandler";
    bool waitForRemoteConfig = false;
    std::string coreInitScenePath;
    ServicesConfig servicesConfig;
    std::vector<std::string> ignoredInitializationFailureTypes;

    static void Describe(engine::Fields<ServicesFacadeConfig>& fields);
};

/// The settings under "PluginsRemoteHandlerConfig".
struct PluginsRemoteHandlerConfig
{
    std::string coreDiffKey; ///< the remote parameter that holds a patch

    static void Describe(engine::Fields<PluginsRemoteHandlerConfig>& fields);
};

/// All settings of the framework. Sections that were read as objects are updated with every later change.
class Config : public PropertyTree
{
public:
    engine::Event<> ObjectChanged;

    Config() = default;
    explicit Config(PropertyTree tree) : PropertyTree(std::move(tree)) {}

    /// Reads a section as an object. Missing settings have their defaults; if any value doesn't fit its field, all settings have them.
    template <class T>
    std::shared_ptr<T> GetDeserializedPropertyTree(const std::string& key)
    {
        const auto section = std::make_shared<T>();
        if (!Fill(key, engine::FieldsOf<T>(), section.get()))
            *section = {};
        living.push_back([this, key, weak = std::weak_ptr<T>(section)] {
            if (const std::shared_ptr<T> object = weak.lock())
                Fill(key, engine::FieldsOf<T>(), object.get());
            return weak.expired();
        });
        return section;
    }
    void Update(const PropertyTree& patch);

private:
    /// False when a value doesn't fit its field.
    bool Fill(const std::string& key, const engine::FieldTable& fields, void* object) const;

    std::vector<std::function<bool()>> living; ///< each updates one section, and returns true if that no longer exists
};
}
