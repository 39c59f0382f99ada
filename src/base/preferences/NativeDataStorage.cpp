/*
 * Keeps keys and values as JSON in a device copy and a cloud copy, both in one Storage of the
 * current World; the state decides which of them is read and written. The first use loads the
 * device's copy and looks for a sign-in. HandleLoginToGC() then asks for the saved game,
 * HandleLoadCloud() parses it, Reconcile() picks a winner, and Settle() makes both copies equal
 * and the state Ready. Writes change memory only, until Synchronize() stamps the copy with the
 * time, uploads it when Ready and stores it in the preferences.
 */
#include "NativeDataStorage.h"

#include "ICloudSave.h"
#include "base/util/TXLogger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/ParseError.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "engine/data/Unicode.h"
#include "engine/object/World.h"

using engine::Json;
using TXSDK::Utils::TXLogger;

namespace Tarvex::SDK
{
namespace
{
constexpr const char* saveName = "cloudsave";   ///< of the preference and of the saved game
constexpr const char* accountKey = "accName";   ///< account that owns the device's copy
constexpr const char* saveTimeKey = "lastSave"; ///< ticks of a DateTime, UTC

struct Storage
{
    NativeDataStorage::SystemState state = NativeDataStorage::SystemState::Unavailable;
    NativeDataStorage::UserType userType = NativeDataStorage::UserType::Unknown;
    Json device = Json::Object();
    Json cloud = Json::Object();
    std::string accountName;
    std::string fetchedFor; ///< the player whose copy was asked for last
    bool changed = false;   ///< since the last Synchronize()
    bool uploading = false;
    bool uploadAgain = false;

    /// The copy in use; null while neither can be used.
    Json* Copy()
    {
        return state == NativeDataStorage::SystemState::OfflineMode ? &device
               : state == NativeDataStorage::SystemState::Ready     ? &cloud
                                                                    : nullptr;
    }
};

Storage& Current() { return engine::World::Current().Get<Storage>(); }

void Dump(std::string_view title, const Json& copy)
{
    if (!TXLogger::DEBUG)
        return;
    engine::Log().Info(engine::Format(title, {engine::ToText(copy.Size())}));
    for (const auto& [key, value] : copy.AllMembers())
        engine::Log().Info("Key: " + key + " Value " + value.ScalarText().value_or(""));
}

std::string PlayerName() { return NativeDataStorage::cloudSave ? NativeDataStorage::cloudSave->PlayerName() : std::string(); }

/// The storage, set up on the first use.
Storage& Open()
{
    Storage& storage = Current();
    if (storage.state != NativeDataStorage::SystemState::Unavailable)
        return storage;
    TXLogger::Info(std::string("iCloud is ") + (NativeDataStorage::cloudSave ? "available." : "NOT available."));
    // The default "null" parses to something other than an object, so without a saved copy the
    // empty one stays.
    const std::string text = engine::Preferences().Text(saveName, "null");
    if (Json saved = Json::Parse(text); saved.IsObject())
        storage.device = std::move(saved);
    if (text != "null")
        Dump("#AS Download OffLine{0}Items", storage.device);
    storage.accountName = engine::Preferences().Text(accountKey);
    // Leaves Unavailable only when the device's copy is loaded, but before any other step: a
    // listener that reads a value here calls Open() again, which must then return at once.
    NativeDataStorage::SetState(NativeDataStorage::SystemState::Initializing);
    if (engine::Preferences().Int("GPGS_ENABLED", 1) == 0)
    {
        NativeDataStorage::SetState(NativeDataStorage::SystemState::OfflineMode);
        NativeDataStorage::ReportError(NativeDataStorage::ErrorType::AuthenticationError);
    }
    else if (!NativeDataStorage::cloudSave)
        NativeDataStorage::HandleLoginFailToGC();
    // Unless the preference above is 0, a cloud save without a sign-in leaves the state at
    // Initializing until one of the login handlers is called.
    if (NativeDataStorage::cloudSave && NativeDataStorage::cloudSave->IsSignedIn())
        NativeDataStorage::HandleLoginToGC();
    return storage;
}

void Upload(Storage& storage)
{
    if (!NativeDataStorage::cloudSave || !NativeDataStorage::cloudSave->IsSignedIn())
        return;
    // Only one upload runs at a time. Three requests during one lead to a single further upload,
    // which sends the copy as it is by then.
    storage.uploadAgain = storage.uploading;
    if (std::exchange(storage.uploading, true))
        return;
    Dump("#AS Upload {0}Items", storage.cloud);
    // HandleLoadCloud() expects the same encoding, UTF-16.
    NativeDataStorage::cloudSave->SaveGame(saveName, engine::ToUtf16(storage.cloud.Write()));
}

/// Replaces both copies with the one that was chosen.
void Settle(Json winner)
{
    Storage& storage = Current();
    // `winner` is passed by value, since Reconcile() hands in one of the very copies that are
    // replaced here. It is moved from last, as it is needed twice.
    storage.cloud = winner;
    storage.device = std::move(winner);
    storage.changed = true;
    // Comes last, so that listeners already read the chosen copy.
    NativeDataStorage::SetState(NativeDataStorage::SystemState::Ready);
}

void SetAccount(Storage& storage)
{
    storage.accountName = PlayerName();
    engine::Preferences().SetText(accountKey, storage.accountName);
}

/// Chooses the copy that counts after signing in: the cloud's for another player, the newer one for the same player.
void Reconcile(Storage& storage)
{
    // An unknown owner counts as another player, so a filled cloud save replaces what was gathered
    // on the device before the first sign-in.
    const bool isSamePlayer = !storage.accountName.empty() && storage.accountName == PlayerName();
    // Another player with an empty cloud save gets the device's copy, but the recorded owner
    // stays.
    if (!isSamePlayer && (storage.accountName.empty() || storage.cloud.Size() > 0))
        SetAccount(storage);
    if (storage.cloud.Size() == 0)
        return Settle(storage.device);
    if (!isSamePlayer)
        return Settle(storage.cloud);

    const Json& cloudTime = storage.cloud[saveTimeKey];
    if (!cloudTime.IsInteger())
    {
        engine::Log().Error("Save corrupted (no time in \"lastSave\")");
        NativeDataStorage::SetState(NativeDataStorage::SystemState::OfflineMode);
        NativeDataStorage::ReportError(NativeDataStorage::ErrorType::InternalError);
        return Settle(storage.device);
    }
    const engine::DateTime ofCloud{cloudTime.Long()};
    const engine::DateTime ofDevice{storage.device[saveTimeKey].Long()};
    TXLogger::Info("Cloud " + ofCloud.Text() + " Device " + ofDevice.Text());
    // At equal times the device's copy wins. If ResolveConflict is set, the state stays as it is
    // until the answer is given, so during FetchingData writes are still dropped.
    if (ofDevice >= ofCloud)
        Settle(storage.device);
    else if (NativeDataStorage::ResolveConflict)
        NativeDataStorage::ResolveConflict(storage.cloud, storage.device, Settle);
    else
        Settle(storage.cloud);
}

/// Reads a value as text and converts it with `parse`.
template <class T, class Parse>
T Read(const std::string& key, T otherwise, Parse parse)
{
    const Json* copy = Open().Copy();
    if (!copy)
        return otherwise;
    // Going through text allows for other types: a stored "12" can be read as the number 12. A
    // missing key has no text and gives the default.
    const std::optional<std::string> text = (*copy)[key].ScalarText();
    if (!text)
    {
        TXLogger::Info("Return defoult key because not found key " + key);
        return otherwise;
    }
    const std::optional<T> value = parse(*text);
    if (!value)
        TXLogger::Info("Cant return value for key " + key + " because it is \"" + *text + "\"");
    return value.value_or(std::move(otherwise));
}
}

void Describe(engine::Names<NativeDataStorage::SystemState>& names)
{
    using enum NativeDataStorage::SystemState;
    names.Add<Unavailable, Initializing, FetchingData, DownloadingSave, OfflineMode, Ready>();
}

void Describe(engine::Names<NativeDataStorage::ErrorType>& names)
{
    using enum NativeDataStorage::ErrorType;
    names.Add<TimeoutError, InternalError, AuthenticationError, BadInputError, SaveFailed>();
}

NativeDataStorage::SystemState NativeDataStorage::State() { return Current().state; }

void NativeDataStorage::SetState(SystemState state)
{
    // Raised only on a real change, and after the new state is stored, so that listeners see it in
    // State().
    if (std::exchange(Current().state, state) != state)
        StateChange.Raise(state);
}

NativeDataStorage::UserType NativeDataStorage::TypeOfUser() { return Current().userType; }
void NativeDataStorage::SetUserType(UserType type) { Current().userType = type; }

void NativeDataStorage::Reinitialize() { Open(); }

int NativeDataStorage::GetInt(const std::string& key, int defaultValue)
{
    return Read(key, defaultValue, [](const std::string& text) { return engine::ParseInt(text); });
}

float NativeDataStorage::GetFloat(const std::string& key, float defaultValue)
{
    return Read(key, defaultValue, [](const std::string& text) { return engine::ParseFloat(text); });
}

std::string NativeDataStorage::GetString(const std::string& key, const std::string& defaultValue)
{
    return Read(key, defaultValue, [](const std::string& text) { return std::optional(text); });
}

// Marks a change even when the value is the same as before, so the next Synchronize() saves with a
// new time.
void NativeDataStorage::Set(const std::string& key, Json value)
{
    Storage& storage = Open();
    if (Json* copy = storage.Copy())
    {
        copy->Set(key, std::move(value));
        storage.changed = true;
    }
}

void NativeDataStorage::RemoveKey(const std::string& key)
{
    Storage& storage = Open();
    if (Json* copy = storage.Copy())
    {
        copy->Remove(key);
        storage.changed = true;
    }
}

void NativeDataStorage::Synchronize()
{
    Storage& storage = Open();
    Json* copy = storage.Copy();
    // The copy is checked first, so that the mark of a change survives until a copy can be used.
    if (!copy || !std::exchange(storage.changed, false)) // a new time without new data would override newer data from another device
        return;
    copy->Set(saveTimeKey, engine::DateTime::UtcNow().ticks);
    if (storage.state == SystemState::Ready)
    {
        Upload(storage);
        storage.device = storage.cloud;
    }
    engine::Preferences().SetText(saveName, storage.device.Write());
}

void NativeDataStorage::ResetValues()
{
    Storage& storage = Open();
    // Once a copy can be used, the next Synchronize() saves one with nothing but its time.
    // Reconcile() doesn't take that for a missing save, as it isn't empty.
    storage.device = storage.cloud = Json::Object();
    storage.changed = true;
    if (cloudSave)
        cloudSave->DeleteGame(saveName);
}

void NativeDataStorage::HandleLoginToGC()
{
    if (!cloudSave)
        return HandleLoginFailToGC();
    // Another player's save is fetched even when Ready, since the cloud's copy is the former
    // player's. The same player's is fetched again after a failure.
    const bool isSame = std::exchange(Current().fetchedFor, PlayerName()) == PlayerName();
    if (isSame && (State() == SystemState::Ready || State() == SystemState::FetchingData))
        return; // fetching once more, it would drop what the game saves meanwhile
    // Set before the request: if the answer came at once, this would otherwise overwrite Ready.
    SetState(SystemState::FetchingData);
    cloudSave->LoadGame(saveName);
}

// When Ready, the cloud's copy stays in use. Upload() sends nothing while signed out, but
// Synchronize() still saves on the device.
void NativeDataStorage::HandleLoginFailToGC()
{
    TXLogger::Info("CloudSavesError: HandleLoginFailToGC");
    if (State() != SystemState::Ready) // offline, the game would no longer read what it has saved here
        SetState(SystemState::OfflineMode);
    ReportError(ErrorType::AuthenticationError);
}

void NativeDataStorage::HandleLoadCloud(std::span<const std::byte> data)
{
    Storage& storage = Current();
    engine::ParseError error;
    // No data counts as an empty save, which lets the device's copy win.
    Json loaded = data.empty() ? Json::Object() : Json::Parse(engine::FromUtf16(data), &error);
    // Unreadable data must not count as empty, or the device's copy would win and the next upload
    // replace the save.
    if (loaded.IsMissing())
    {
        engine::Log().Error("Error when parse " + error.Text());
        SetState(SystemState::OfflineMode);
        ReportError(ErrorType::InternalError);
        return;
    }
    storage.cloud = loaded.IsObject() ? std::move(loaded) : Json::Object();
    Dump("#AS Download {0} Items", storage.cloud);
    Reconcile(storage);
}

void NativeDataStorage::HandleCloudSaved()
{
    Storage& storage = Current();
    // Cleared before Upload(), which would otherwise only note one more request. This call is
    // needed after a failed upload too, or nothing would be sent any more.
    storage.uploading = false;
    if (std::exchange(storage.uploadAgain, false))
        Upload(storage);
}
}
