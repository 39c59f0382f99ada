#pragma once

#include "IRemotePrefsNative.h"
#include "PrefKey.h"
#include "engine/object/Event.h"

#include <memory>

namespace PluginAgents
{
/// The game's settings, counters and records. They are written to the player's store while that is available, otherwise to this device's
/// preferences; never to both. Values missing from the player's store are read from the device.
class RemotePrefsAgent
{
public:
    /// None until the player's store has been set up.
    static inline std::unique_ptr<RemotePrefs::IRemotePrefsNative> remotePrefsWrapper;
    /// Raised when the player's store has become available, and values should be read again.
    static inline engine::Event<> RemotePrefsLoadedHandler;

    static int GetInt(const PrefKey& key, int defaultValue = 0);
    static float GetFloat(const PrefKey& key, float defaultValue = 0);
    static std::string GetString(const PrefKey& key, const std::string& defaultValue = {});
    static void SetInt(const PrefKey& key, int value);
    static void SetFloat(const PrefKey& key, float value);
    static void SetString(const PrefKey& key, const std::string& value);

    static bool IsRemotePrefsAvailable() { return remotePrefsWrapper && remotePrefsWrapper->isAvailable(); }
    static void Save();
    static void DeleteAll();
    static void PrefsLoaded() { RemotePrefsLoadedHandler.Raise(); }

private:
    static bool IsRemote(const PrefKey& key) { return key.store == PrefKey::Store::Player && IsRemotePrefsAvailable(); }
};
}
