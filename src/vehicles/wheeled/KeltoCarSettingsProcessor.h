#pragma once

#include <string>

namespace Trevalo
{
class CarDynamics;

/// Applies setup texts to vehicles.
class KeltoCarSettingsProcessor
{
public:
    /// Changes only what the text contains. `file` is for messages.
    static void LoadSetting(std::string data, CarDynamics& carDynamics, const std::string& file = {});
};
}
