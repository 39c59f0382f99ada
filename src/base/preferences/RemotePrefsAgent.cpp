/*
 * Routes each access by its key: to the player's store if the key belongs there and the store is
 * available, otherwise to the device's preferences. Availability is asked anew at every call, so
 * the target can change while the game runs.
 */
#include "RemotePrefsAgent.h"

#include "engine/data/PreferenceStore.h"

using engine::Preferences;

namespace PluginAgents
{
int RemotePrefsAgent::GetInt(const PrefKey& key, int defaultValue)
{
    // The local value serves as the default for the remote one: with 7 on the device and nothing
    // in the player's store, the result is 7.
    const int local = Preferences().Int(key.name, defaultValue);
    return IsRemote(key) ? remotePrefsWrapper->GetInt(key.name, local) : local;
}

float RemotePrefsAgent::GetFloat(const PrefKey& key, float defaultValue)
{
    const float local = Preferences().Float(key.name, defaultValue);
    return IsRemote(key) ? remotePrefsWrapper->GetFloat(key.name, local) : local;
}

std::string RemotePrefsAgent::GetString(const PrefKey& key, const std::string& defaultValue)
{
    const std::string local = Preferences().Text(key.name, defaultValue);
    return IsRemote(key) ? remotePrefsWrapper->GetString(key.name, local) : local;
}

void RemotePrefsAgent::SetInt(const PrefKey& key, int value)
{
    // A remote write leaves the device's value as it was, and reads return that one while the
    // player's store is unavailable.
    IsRemote(key) ? remotePrefsWrapper->SetInt(key.name, value) : Preferences().SetInt(key.name, value);
}

void RemotePrefsAgent::SetFloat(const PrefKey& key, float value)
{
    IsRemote(key) ? remotePrefsWrapper->SetFloat(key.name, value) : Preferences().SetFloat(key.name, value);
}

void RemotePrefsAgent::SetString(const PrefKey& key, const std::string& value)
{
    IsRemote(key) ? remotePrefsWrapper->SetString(key.name, value) : Preferences().SetText(key.name, value);
}

void RemotePrefsAgent::Save()
{
    Preferences().Save();
    if (IsRemotePrefsAvailable())
        remotePrefsWrapper->Synchronize();
}

void RemotePrefsAgent::DeleteAll()
{
    Preferences().DeleteAll();
    // The player's store keeps its values if it can't be reached now.
    if (!IsRemotePrefsAvailable())
        return;
    remotePrefsWrapper->ResetAllValues();
    remotePrefsWrapper->Synchronize();
}
}
