#pragma once

#include <string>

namespace RemotePrefs
{
/// A preference store that is shared between the player's devices.
class IRemotePrefsNative
{
public:
    virtual ~IRemotePrefsNative() = default;

    virtual bool isAvailable() const = 0;
    virtual void Synchronize() = 0;
    virtual void ResetAllValues() = 0;
    virtual void SetInt(const std::string& key, int value) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
    virtual void SetFloat(const std::string& key, float value) = 0;
    /// These return the default also for a value of another type.
    virtual int GetInt(const std::string& key, int defaultValue = 0) = 0;
    virtual std::string GetString(const std::string& key, const std::string& defaultValue = {}) = 0;
    virtual float GetFloat(const std::string& key, float defaultValue = 0) = 0;
};
}
