#pragma once

#include <cstddef>
#include <span>
#include <string>

namespace Tarvex::SDK
{
/// The player's account on the platform, with its saved games. It reports results to NativeDataStorage: HandleLoadCloud with the bytes it
/// has loaded, HandleCloudSaved when an upload has ended. A later sign-in is reported by the SDK's event
/// LoginInGCSuccessfullEvent.
class ICloudSave
{
public:
    virtual ~ICloudSave() = default;

    virtual bool IsSignedIn() const = 0;
    /// Empty when unknown.
    virtual std::string PlayerName() const = 0;
    virtual void LoadGame(const std::string& name) = 0;
    virtual void SaveGame(const std::string& name, std::span<const std::byte> bytes) = 0;
    virtual void DeleteGame(const std::string& name) = 0;
};
}
