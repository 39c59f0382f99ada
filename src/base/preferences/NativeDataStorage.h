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

/// The player's settings and records in two copies: one on this device, and one in the cloud while the player is signed in. Synchronize()
/// saves changes.
class NativeDataStorage
{
public:
    enum class SystemState
    {
        Unavailable,
        Initializing, ///< in this and the next two states writes are dropped, and reads return the default
        FetchingData,
        DownloadingSave, ///< only set by the platform's cloud save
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
    enum class UserType
    {
        New,
        Old,
        Unknown,
    };
    using Resolved = std::function<void(engine::Json)>;

    static inline engine::Event<SystemState> StateChange;
    static inline engine::Event<ErrorType> ErrorOccurred;
    /// Optional callback that chooses a copy when the cloud's is newer than the device's. Its parameters: cloud, device, answer.
    static inline std::function<void(const engine::Json&, const engine::Json&, Resolved)> ResolveConflict;
    /// Null if the platform has no cloud save: then signing in fails at once. Must be set before the first use.
    static inline std::shared_ptr<ICloudSave> cloudSave;

    static SystemState State();
    static void SetState(SystemState state);
    static void ReportError(ErrorType error) { ErrorOccurred.Raise(error); }
    static UserType TypeOfUser();
    static void SetUserType(UserType type); ///< only called by the platform's cloud save
    /// Sets the storage up if nothing has used it yet.
    static void Reinitialize();

    static void SetInt(const std::string& key, int value) { Set(key, value); }
    static void SetFloat(const std::string& key, float value) { Set(key, value); }
    static void SetString(const std::string& key, const std::string& value) { Set(key, value); }
    /// These return the default also for a value that can't be converted.
    static int GetInt(const std::string& key, int defaultValue = 0);
    static float GetFloat(const std::string& key, float defaultValue = 0);
    static std::string GetString(const std::string& key, const std::string& defaultValue = {});
    static void RemoveKey(const std::string& key);

    static void Synchronize();
    /// Empties both copies, and deletes the saved game in the cloud.
    static void ResetValues();

    // Called when the player has signed in on the platform, or couldn't.
    static void HandleLoginToGC();
    static void HandleLoginFailToGC();

    // Called by the platform's cloud save.
    static void HandleLoadCloud(std::span<const std::byte> data);
    static void HandleCloudSaved();

private:
    static void Set(const std::string& key, engine::Json value);
};

void Describe(engine::Names<NativeDataStorage::SystemState>& names);
void Describe(engine::Names<NativeDataStorage::ErrorType>& names);
}
