#pragma once

#include "IRemotePrefsNative.h"

namespace RemotePrefs
{
/// Settings that follow the player, kept in the native data storage. Available once device and cloud agree.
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
