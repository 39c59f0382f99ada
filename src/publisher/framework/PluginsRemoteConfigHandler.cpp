/*
 * Patches the framework's settings with a parameter from the plug-ins' remote config. It waits in
 * two stages, first for the core and then for the plug-ins, and skips a stage that is already
 * over.
 */
#include "PluginsRemoteConfigHandler.h"

#include "ConfigTools.h"
#include "Core.h"

namespace Velmora
{
void PluginsRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback)
{
    whenDone = std::move(configDownloadedCallback);
    // Needs core.Config, which is null before the core's start.
    coreDiffKey = core.Config->GetDeserializedPropertyTree<PluginsRemoteHandlerConfig>("PluginsRemoteHandlerConfig")->coreDiffKey;
    // Without a key there is nothing to wait for, so the callback runs at once.
    if (coreDiffKey.empty())
    {
        if (whenDone)
            whenDone();
    }
    else if (core.Services().IsInitialized())
        WaitForPlugins();
    else
        core.InitializationSucceeded.AddOwned(listener.Life(), [this] { WaitForPlugins(); }, true);
}

void PluginsRemoteConfigHandler::WaitForPlugins()
{
    const std::shared_ptr<Plugins::IPluginsService>& plugins = core.Services().Plugins;
    if (!plugins)
        return;
    if (plugins->IsInitialized())
        ApplyPatch();
    else
        plugins->Initialized.AddOwned(listener.Life(), [this] { ApplyPatch(); }, true);
}

void PluginsRemoteConfigHandler::ApplyPatch()
{
    // An empty parameter leaves the settings as they are, but the callback still runs.
    if (const std::string patch = core.Services().Plugins->Config().GetParameter(coreDiffKey, ""); !patch.empty())
        ConfigTools::ApplyPatch(*core.Config, patch, true);
    if (whenDone)
        whenDone();
}
}
