#pragma once

#include "engine/object/Component.h"

#include <functional>
#include <string>

namespace Trevalo
{
/// Tunes the player's vehicle and its trailers with setup texts from the garage or from the tuning server.
class SettingsLoader : public engine::Component
{
public:
    /// Null outside the game scene.
    static engine::Handle<SettingsLoader> Instance();

    /// Does nothing without a text for the vehicle; without one for the trailers, those stay as they are.
    static void LoadCar(const std::string& carData, const std::string& trailerData);
    /// Applies the texts downloaded last, unless a reload is forced.
    static void LoadCar(bool forceSettingsReload);
    /// Downloads and keeps the texts of that name, then calls back with an error message, which is empty on success.
    void LoadCarWWW(const std::string& name, std::function<void(const std::string& error)> downloadCallback);

private:
    engine::Routine LoadCarSettingsWWW(std::string carName, std::function<void(const std::string& error)> downloadCallback);

    static inline std::string settingsData;
    static inline std::string settingsDataTrailer;
};
}
