#pragma once

#include "base/records/DataManagers.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Event.h"
#include "mission/GameTypes.h"

#include <memory>

namespace Trevalo
{
/// What the player has made of a vehicle.
struct GarageVehicleSerializableParameters
{
    int currentColorID = 0; ///< 0: its own colour
    int upgradeLevel = 0;
    int maxUpgradeLevel = 0; ///< that there were when the record was made

    static void Describe(engine::Fields<GarageVehicleSerializableParameters>& fields);
};

/// What the garage remembers: the chosen vehicle, and what was made of each.
class GarageConfig
{
public:
    engine::Event<VehicleType> CurrentGarageVehicleTypeChanged;

    static void Describe(engine::Fields<GarageConfig>& fields);

    /// None before the first choice.
    VehicleType CurrentVehicleType() const { return currentVehicleType; }
    void SetCurrentVehicleType(VehicleType value);
    std::shared_ptr<GarageVehicleSerializableParameters> GetSerializableParameters(VehicleType type);
    std::string ToString() const;

private:
    engine::OrderedMap<VehicleType, std::shared_ptr<GarageVehicleSerializableParameters>> vehiclesParameters;
    VehicleType currentVehicleType = VehicleType::None;
};

class GarageConfigDataManager : public DataManagement::DocsDataManager
{
public:
    static constexpr const char* FilePath = "Garage/GarageConfig";

    GarageConfigDataManager();
    static GarageConfigDataManager& Instance();

    GarageConfig& Config() { return *config; }
    void SaveGarageConfig() { SaveData(FilePath, *config); }

private:
    std::shared_ptr<GarageConfig> config;
};
}
