#pragma once

#include "engine/object/Event.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Velmora
{
class ICoreServiceBase
{
public:
    virtual ~ICoreServiceBase() = default;
    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
};

/// A service that the framework starts.
class ICoreService : public ICoreServiceBase
{
};

/// A service that reports later whether its start succeeded.
class IAsyncCoreService : public ICoreService
{
public:
    engine::Event<> InitializationSucceeded;
    engine::Event<> InitializationFailed;
    engine::Event<> Deinitialized;
};

namespace Plugins
{
class ITracking
{
public:
    virtual ~ITracking() = default;
    virtual void LogEvent(const std::string& eventName) = 0;
};

class IConfig
{
public:
    virtual ~IConfig() = default;
    virtual std::string GetParameter(const std::string& key, const std::string& defaultValue) const = 0;

    engine::Event<> NewConfigDownloaded;
};

/// Access to the publisher's plug-ins.
class IPluginsService : public ICoreService
{
public:
    virtual ITracking& Tracking() = 0;
    virtual IConfig& Config() = 0;

    engine::Event<> Initialized;
};
}

namespace States
{
class IStateService : public IAsyncCoreService
{
public:
    virtual void Run() = 0;
};
}

/// Registers the class of a service. Put one into the class's source file: `const ServiceType type({.name = "…", .create = …});`
struct ServiceType
{
    struct Description
    {
        std::string name; ///< with its namespace
        std::function<std::shared_ptr<ICoreService>()> create;
        bool startsWhenNamed = false;              ///< only starts if chosen as the service for plug-ins or states; all others always start
        std::vector<std::string> RequiredServices; ///< must exist, and start first
        std::vector<std::string> InitializeAfterServices; ///< start first if they exist
        bool FailCoreInitializationOnServiceInitializationFail = false;
    };

    explicit ServiceType(Description description);
    ServiceType(const ServiceType&) = delete;
    ~ServiceType();

    /// In the order of registration.
    static const std::vector<const ServiceType*>& All();
    static const ServiceType* Find(const std::string& name);

    const Description description;
};
}
