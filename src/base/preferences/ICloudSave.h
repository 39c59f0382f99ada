#pragma once

#include <cstddef>
#include <span>
#include <string>

namespace Tarvex::SDK
{
/// The platform's account of the player, with the saved games that it keeps. It answers through NativeDataStorage:
/// HandleLoadCloud with the bytes it has fetched, HandleCloudSaved when an upload has ended.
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
