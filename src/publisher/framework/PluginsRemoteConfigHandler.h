#pragma once

#include "engine/object/Living.h"

#include <functional>
#include <memory>

namespace Velmora
{
namespace Plugins
{
class IPluginsService;
}
class Core;

/// Waits for the plug-ins' remote settings and patches the framework's own with them.
class PluginsRemoteConfigHandler
{
public:
    explicit PluginsRemoteConfigHandler(Core& core) : core(core) {}

    void Initialize(std::function<void()> configDownloadedCallback);

private:
    void WaitForPlugins();
    void ApplyPatch();

    Core& core;
    std::string coreDiffKey;
    std::function<void()> whenDone;
    engine::Living listener;
};
}
