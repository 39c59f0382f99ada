#pragma once

#include "engine/object/Component.h"

#include <functional>
#include <string>

namespace Trevalo
{
/// Tunes the player's vehicle and its trailer: by texts from the garage, or from the tuning server.
class SettingsLoader : public engine::Component
{
public:
    /// None outside the game scene.
    static engine::Handle<SettingsLoader> Instance();

    /// Without a text for the vehicle nothing happens; without one for the trailer that stays as it is.
    static void LoadCar(const std::string& carData, const std::string& trailerData);
    /// Applies what was downloaded last.
    static void LoadCar(bool forceSettingsReload);
    /// Keeps the texts of that name, and answers with what went wrong, or nothing.
    void LoadCarWWW(const std::string& name, std::function<void(const std::string& error)> downloadCallback);

private:
    engine::Routine LoadCarSettingsWWW(std::string carName, std::function<void(const std::string& error)> downloadCallback);

    static inline std::string settingsData;
    static inline std::string settingsDataTrailer;
};
}
