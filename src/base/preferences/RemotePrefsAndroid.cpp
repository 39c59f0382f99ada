/*
 * Lets the game's preferences work on NativeDataStorage, whose state decides whether they count as
 * available. Each setter synchronizes at once, without waiting for a call of Save().
 */
#include "RemotePrefsAndroid.h"

#include "NativeDataStorage.h"

using Tarvex::SDK::NativeDataStorage;

namespace RemotePrefs
{
// OfflineMode doesn't count, so the device's preferences are used then. Asking doesn't set the
// storage up; until something else does, the answer stays false.
bool RemotePrefsAndroid::isAvailable() const { return NativeDataStorage::State() == NativeDataStorage::SystemState::Ready; }
void RemotePrefsAndroid::Synchronize() { NativeDataStorage::Synchronize(); }
void RemotePrefsAndroid::ResetAllValues() { NativeDataStorage::ResetValues(); }

void RemotePrefsAndroid::SetInt(const std::string& key, int value)
{
    NativeDataStorage::SetInt(key, value);
    // During a running upload this only asks for one more, so quick changes in a row don't each
    // start their own.
    Synchronize();
}

void RemotePrefsAndroid::SetString(const std::string& key, const std::string& value)
{
    NativeDataStorage::SetString(key, value);
    Synchronize();
}

void RemotePrefsAndroid::SetFloat(const std::string& key, float value)
{
    NativeDataStorage::SetFloat(key, value);
    Synchronize();
}

int RemotePrefsAndroid::GetInt(const std::string& key, int defaultValue) { return NativeDataStorage::GetInt(key, defaultValue); }

std::string RemotePrefsAndroid::GetString(const std::string& key, const std::string& defaultValue)
{
    return NativeDataStorage::GetString(key, defaultValue);
}

float RemotePrefsAndroid::GetFloat(const std::string& key, float defaultValue) { return NativeDataStorage::GetFloat(key, defaultValue); }
}
