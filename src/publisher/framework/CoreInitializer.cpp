/*
 * Starts the framework's services one at a time, in an order that respects their dependencies.
 * Initialize gathers the registered types, adds the ones chosen by the settings, sorts them and
 * creates every instance before the first one starts. After that, InitializeNext and OnInitialized
 * hand control to each other, with currentlyInitializedServiceIndex marking the service whose
 * result is awaited, until the list ends or a failure that counts stops it. Both ways out, like a
 * missing required service, go through Finish, which sets the flags and calls the callback.
 */
#include "CoreInitializer.h"

#include "ConfigTools.h"
#include "Exceptions.h"
#include "Log.h"
#include "TopologicalSort.h"

#include <array>

namespace Velmora
{
/// A role that exactly one service fills. The settings can choose which.
struct CoreInitializer::Key
{
    // A path through the settings, with '/' between the levels.
    const char* TypeKey; ///< the setting with the class name
    // Used if the setting is missing or empty.
    const char* DefaultType;
    // The name by which other services list this role as a dependency, whichever class fills it.
    const char* interface;
    // A failed start of this service fails the core even if its description doesn't ask for that.
    // PutIntoSlot also uses it to tell the two roles apart.
    bool failsCore;
};

namespace
{
std::string NameOf(const ServiceType* const& type) { return type->description.name; }
}

void CoreInitializer::Initialize(const std::shared_ptr<Config>& config, Done done)
{
    if (isInitialized)
        return Log::Warning("Core is already initialized. Cannot initialize it again until it's deinitialized.");
    if (isInitializing)
        return Log::Warning("Core is in process of initialization. Cannot Initialize it again until current initialization process "
                            "fails or until it's deinitialized.");
    initializationCallback = std::move(done);
    servicesFacadeConfig = config->GetDeserializedPropertyTree<ServicesFacadeConfig>("servicesFacade");
    // Captures a plain pointer, because the handler is stored in the config's own event and a
    // shared one would keep the config alive forever. It runs once now and again on each change,
    // so a patched setting takes effect.
    const auto followPolicy = [settings = config.get()] { Exceptions::Initialize(settings->GetPropertyTree("diagnostics")); };
    followPolicy();
    config->ObjectChanged.AddOwned(listener.Life(), followPolicy);
    std::vector<const ServiceType*> types;
    // Types marked startsWhenNamed are left out here and only come in through AddKeyedServices.
    for (const ServiceType* type : ServiceType::All())
        if (!type->description.startsWhenNamed)
            types.push_back(type);
    AddKeyedServices(types, *config);
    isMissingServices = false;
    try
    {
        // DependenciesOf also notes missing services while the sort asks for dependencies, so
        // isMissingServices must be reset before and read after.
        types = TopologicalSort(types, [&](const ServiceType* type) { return DependenciesOf(type, types); }, NameOf);
    }
    catch (const std::logic_error& error)
    {
        throw std::logic_error("Core initialization failed. Cyclic dependency between services found. Details can be found in inner "
                               "exception:\n'" +
                               std::string(error.what()) + "'");
    }
    // Must be set before InitializeNext, since OnInitialized ignores every result while it is
    // false.
    isInitializing = true;
    // Ends before any service is created, but still reports through the callback.
    if (isMissingServices)
        return Finish(false);
    Create(types);
    InitializeNext();
    // Create has already filled the slot, so this doesn't wait for services that are still
    // starting.
    if (Plugins && !ConfigTools::IsConfigFileUnchanged)
        Plugins->Tracking().LogEvent("core_config_hash_mismatch");
}

void CoreInitializer::AddKeyedServices(std::vector<const ServiceType*>& types, const Config& config)
{
    // Must stay static: keyOf keeps pointers to these elements after the method returns.
    static constexpr std::array keys{
        Key{"servicesFacade/servicesConfig/pluginsServiceType", "Velmora.TestPlugins.PluginsService", "Velmora.Plugins.IPluginsService",
            false},
        Key{"servicesFacade/servicesConfig/stateServiceType", "Velmora.States.StateService", "Velmora.States.IStateService", true},
    };
    keyOf.clear();
    for (const Key& key : keys)
    {
        const std::string* configured = config.GetProperty(key.TypeKey);
        const bool isConfigured = configured && !configured->empty();
        // A configured name that isn't registered logs an error and leaves the role empty; there
        // is no fallback to the default. A default that isn't registered is skipped silently.
        // Either way the start only fails if another service requires the role.
        if (const ServiceType* type = ServiceType::Find(isConfigured ? *configured : key.DefaultType))
        {
            keyOf[type] = &key;
            types.push_back(type);
        }
        else if (isConfigured)
            Log::ErrorFormat("The reflected type {0} was not found in Assembly. This might have happened because of namespace change. "
                             "Please verify your 'Services Facade Config'",
                             {*configured});
    }
}

std::vector<const ServiceType*> CoreInitializer::DependenciesOf(const ServiceType* type, const std::vector<const ServiceType*>& all)
{
    std::vector<const ServiceType*> found;
    std::string missing;
    const auto find = [&](const std::string& name) {
        const auto service = std::ranges::find_if(all, [&](const ServiceType* each) {
            // A service that fills a role is known by its interface, not its class.
            // "Velmora.States.IStateService" finds whichever class the settings chose, while
            // "Velmora.States.StateService" finds nothing if that class fills the role.
            const auto key = keyOf.find(each);
            return name == (key == keyOf.end() ? each->description.name : key->second->interface);
        });
        if (service != all.end())
            found.push_back(*service);
        return service != all.end();
    };
    for (const std::string& name : type->description.RequiredServices)
        if (!find(name))
            missing += (missing.empty() ? "" : ", ") + name;
    // The result is ignored on purpose: these services only affect the order, and may be absent.
    for (const std::string& name : type->description.InitializeAfterServices)
        find(name);
    if (!missing.empty())
        Log::ErrorFormat("Cannot Initialize Core. Following services required by '{0}' service are missing: {1}. Check Service Facade "
                         "Config and / or install missing services.",
                         {type->description.name, missing});
    // Accumulates over the calls for all types, so one incomplete service is enough to stop the
    // start, yet each one gets its own message in the log.
    isMissingServices |= !missing.empty();
    return found;
}

void CoreInitializer::Create(const std::vector<const ServiceType*>& types)
{
    services.clear();
    for (const ServiceType* type : types)
    {
        const std::shared_ptr<ICoreService> instance = type->description.create();
        PutIntoSlot(*type, instance);
        services.push_back({type, instance});
    }
    currentlyInitializedServiceIndex = 0;
}

void CoreInitializer::PutIntoSlot(const ServiceType& type, const std::shared_ptr<ICoreService>& instance)
{
    const auto key = keyOf.find(&type);
    if (key == keyOf.end())
        return;
    const auto plugins = std::dynamic_pointer_cast<Plugins::IPluginsService>(instance);
    const auto states = std::dynamic_pointer_cast<States::IStateService>(instance);
    // Works because the states role is the only key with failsCore set. A further key would need
    // another way to pick its slot.
    const bool isForStates = key->second->failsCore;
    // If exceptions are only logged, the slot keeps its former value, and Create still adds the
    // service to the list.
    if (isForStates ? !states : !plugins)
        return Exceptions::Throw(
            std::invalid_argument(engine::Format("'{0}' is not an implementation of '{1}'. Invalid 'Services Facade Config'.",
                                                 {type.description.name, key->second->interface})));
    if (isForStates)
        States = states;
    else
        Plugins = plugins;
}

void CoreInitializer::InitializeNext()
{
    if (currentlyInitializedServiceIndex == services.size())
        return Finish(true);
    // A copy, so that the instance stays alive during its own Initialize whatever happens to the
    // list.
    const Service service = services[currentlyInitializedServiceIndex];
    ICoreService& instance = *service.instance; // a plain reference: the service's own events mustn't keep it alive
    const auto later = std::dynamic_pointer_cast<IAsyncCoreService>(service.instance);
    // Subscribes before Initialize is called, because a service may raise its event from inside
    // that call.
    if (later)
        for (const bool isSuccess : {true, false})
            (isSuccess ? later->InitializationSucceeded : later->InitializationFailed)
                .AddOwned(listener.Life(), [this, &instance, isSuccess] { OnInitialized(instance, isSuccess); }, true);
    instance.Initialize();
    // Other services have to be finished when Initialize returns, so their state is read at once.
    // The next service then starts from within this call.
    if (!later)
        OnInitialized(instance, instance.IsInitialized());
}

void CoreInitializer::OnInitialized(const ICoreService& instance, bool isSuccess)
{
    // Drops results that no longer matter: a repeated event, one from a service that isn't at the
    // current index, or one after the start has ended. If service 2 is awaited and service 1
    // reports again, the instances differ and nothing happens.
    const bool isAwaited = isInitializing && currentlyInitializedServiceIndex < services.size() &&
                           services[currentlyInitializedServiceIndex].instance.get() == &instance;
    if (!isAwaited)
        return;
    const Service service = services[currentlyInitializedServiceIndex];
    const ServiceType::Description& description = service.type->description;
    Log::InfoFormat("Initialize service of type '{0}'", {description.name});
    const auto key = keyOf.find(service.type);
    const bool failsCore = description.FailCoreInitializationOnServiceInitializationFail || (key != keyOf.end() && key->second->failsCore);
    const std::vector<std::string>& ignored = servicesFacadeConfig->ignoredInitializationFailureTypes;
    // A failure stops the core only if the service is marked as essential and its class name isn't
    // in the ignored list. Otherwise the start goes on as if it had succeeded.
    if (!isSuccess && failsCore && std::ranges::find(ignored, description.name) == ignored.end())
    {
        Log::ErrorFormat("Core initialization failed. Service that failed to initialize is '{0}'", {description.name});
        return Finish(false);
    }
    // Moves on first, so that a second event from the same service is no longer awaited.
    ++currentlyInitializedServiceIndex;
    InitializeNext();
}

void CoreInitializer::Finish(bool isSuccess)
{
    Log::InfoFormat("'{0}' initialization finished with {1}.", {"Core", isSuccess ? "success" : "failure"});
    isInitializing = false;
    isInitialized = isSuccess;
    // The flags are already final when the callback runs. The member is emptied beforehand, so a
    // callback that tries again after a failure can store a new one without losing it.
    if (const Done done = std::exchange(initializationCallback, nullptr))
        done(isSuccess);
}
}
