#pragma once

#include <string>

namespace Trevalo
{
class CarDynamics;

/// Tunes a vehicle by a setup text.
class KeltoCarSettingsProcessor
{
public:
    /// Only what the text has changes. The file's name is for messages.
    static void LoadSetting(std::string data, CarDynamics& carDynamics, const std::string& file = {});
};
}
