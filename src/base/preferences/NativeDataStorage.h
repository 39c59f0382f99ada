#pragma once

#include "engine/data/Json.h"
#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

#include <functional>
#include <memory>
#include <span>
#include <string>

namespace Tarvex::SDK
{
class ICloudSave;

/// The player's settings and records in two copies: one on this device, and one that follows the player while signed in.
/// Synchronize() saves what changed.
class NativeDataStorage
{
public:
    enum class SystemState
    {
        Unavailable,
        Initializing, ///< as in the next two, writes are dropped and reads give the default
        FetchingData,
        DownloadingSave, ///< for the platform's cloud save to set
        OfflineMode,     ///< works on the device's copy
        Ready,           ///< works on the cloud's copy
    };
    enum class ErrorType
    {
        TimeoutError = -1,
        InternalError = -2,
        AuthenticationError = -3,
        BadInputError = -4,
        SaveFailed = -5,
    };
    using Resolved = std::function<void(engine::Json)>;

    static inline engine::Event<SystemState> StateChange;
    static inline engine::Event<ErrorType> ErrorOccurred;
    /// Set by whoever wants to settle it when the cloud has newer data than the device (cloud, device, answer).
    static inline std::function<void(const engine::Json&, const engine::Json&, Resolved)> ResolveConflict;
    /// None where the platform has none; then signing in fails at once. To be set before the first use.
    static inline std::shared_ptr<ICloudSave> cloudSave;

    static SystemState State();
    static void SetState(SystemState state);
    static void ReportError(ErrorType error) { ErrorOccurred.Raise(error); }

    static void SetInt(const std::string& key, int value) { Set(key, value); }
    static void SetFloat(const std::string& key, float value) { Set(key, value); }
    static void SetString(const std::string& key, const std::string& value) { Set(key, value); }
    /// The default also for a value that can't be read as this.
    static int GetInt(const std::string& key, int defaultValue = 0);
    static float GetFloat(const std::string& key, float defaultValue = 0);
    static std::string GetString(const std::string& key, const std::string& defaultValue = {});
    static void RemoveKey(const std::string& key);

    static void Synchronize();
    /// Empties both copies, and deletes the saved game in the cloud.
    static void ResetValues();

    // Told by the platform's cloud save.
    static void HandleLoginToGC();
    static void HandleLoginFailToGC();
    static void HandleLoadCloud(std::span<const std::byte> data);
    static void HandleCloudSaved();

private:
    static void Set(const std::string& key, engine::Json value);
};

void Describe(engine::Names<NativeDataStorage::SystemState>& names);
void Describe(engine::Names<NativeDataStorage::ErrorType>& names);
}
