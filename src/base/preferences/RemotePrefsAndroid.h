#pragma once

#include "IRemotePrefsNative.h"

namespace RemotePrefs
{
/// Settings shared between the player's devices, kept in NativeDataStorage. Available once the copies of device and cloud match.
class RemotePrefsAndroid : public IRemotePrefsNative
{
public:
    bool isAvailable() const override;
    void Synchronize() override;
    void ResetAllValues() override;
    void SetInt(const std::string& key, int value) override;
    void SetString(const std::string& key, const std::string& value) override;
    void SetFloat(const std::string& key, float value) override;
    int GetInt(const std::string& key, int defaultValue) override;
    std::string GetString(const std::string& key, const std::string& defaultValue) override;
    float GetFloat(const std::string& key, float defaultValue) override;
};
}
