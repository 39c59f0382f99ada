/*
 * Answers questions about the game state and the parameters for the facade. The lookups ask
 * PlatformBase::Instance() first, which may start the SDK, and return a default if it gives null.
 * A key or value that isn't found is logged and gives an empty text.
 */
#include "HubrexBase.h"

#include "RemoteConfig.h"
#include "base/util/TXLogger.h"

#include <algorithm>

using TXSDK::Utils::TXLogger;

namespace
{
std::string Warn(const std::string& what)
{
    TXLogger::Info("WARNING: Hubrex dont have " + what, TXSDK::Utils::Enums::HXLogLevel::LOW);
    return {};
}
}

HXGameState HubrexBase::GetGameState()
{
    const engine::Handle<PlatformBase> platform = PlatformBase::Instance();
    return platform ? platform->GetGameState() : HXGameState::main_menu;
}

std::string HubrexBase::GetRemoteParameter(const std::string& key)
{
    // The platform object only shows whether the SDK exists; the values themselves come from
    // RemoteConfig.
    if (!PlatformBase::Instance())
        return {};
    const Dictionary& parameters = RemoteConfig::Instance().RemoteParameters;
    const auto found = parameters.find(key);
    return found != parameters.end() ? found->second : Warn("parameter with key=" + key + " in server xml");
}

std::string HubrexBase::GetLocalParameter(const std::string& key)
{
    const engine::Handle<PlatformBase> platform = PlatformBase::Instance();
    if (!platform)
        return {};
    const auto found = platform->LocalParameters.find(key);
    return found != platform->LocalParameters.end() ? found->second : Warn("parameter with key=" + key);
}

std::string HubrexBase::GetParameter(const std::string& key)
{
    // A remote parameter with an empty value counts as missing, so the local one replaces it. If
    // neither exists, two messages are logged.
    const std::string remote = GetRemoteParameter(key);
    return remote.empty() ? GetLocalParameter(key) : remote;
}

std::string HubrexBase::GetLocalParameterKey(const std::string& value)
{
    const engine::Handle<PlatformBase> platform = PlatformBase::Instance();
    if (!platform)
        return {};
    // This searches by value through the whole dictionary. If several keys share the value, the
    // first in iteration order is returned.
    const auto found = std::ranges::find(platform->LocalParameters, value, &Dictionary::value_type::second);
    return found != platform->LocalParameters.end() ? found->first : Warn("parameter with value=" + value);
}
