#pragma once

#include "Config.h"
#include "CoreServices.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

namespace Velmora
{
/// Starts the framework's services, one after another.
class CoreInitializer
{
public:
    using Done = std::function<void(bool isSuccess)>;

    /// Calls `done` once, or never if the start is already under way or finished.
    void Initialize(const std::shared_ptr<Config>& config, Done done);
    bool IsInitialized() const { return isInitialized; }
    bool IsInitializing() const { return isInitializing; }

    std::shared_ptr<Plugins::IPluginsService> Plugins; ///< null until such a service exists
    std::shared_ptr<States::IStateService> States;

private:
    struct Key;
    struct Service
    {
        const ServiceType* type;
        std::shared_ptr<ICoreService> instance;
    };

    void AddKeyedServices(std::vector<const ServiceType*>& types, const Config& config);
    std::vector<const ServiceType*> DependenciesOf(const ServiceType* type, const std::vector<const ServiceType*>& all);
    void Create(const std::vector<const ServiceType*>& types);
    void PutIntoSlot(const ServiceType& type, const std::shared_ptr<ICoreService>& instance);
    void InitializeNext();
    void OnInitialized(const ICoreService& instance, bool isSuccess);
    void Finish(bool isSuccess);

    std::shared_ptr<ServicesFacadeConfig> servicesFacadeConfig;
    std::map<const ServiceType*, const Key*> keyOf; ///< only for services that the settings can choose
    std::vector<Service> services;                  ///< in the order in which they start
    std::size_t currentlyInitializedServiceIndex = 0;
    Done initializationCallback;
    bool isInitialized = false;
    bool isInitializing = false;
    bool isMissingServices = false;
    engine::Living listener;
};
}
