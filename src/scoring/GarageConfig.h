#pragma once

#include "base/records/DataManagers.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Event.h"
#include "mission/GameTypes.h"

#include <memory>

namespace Trevalo
{
/// The player's changes to a vehicle.
struct GarageVehicleSerializableParameters
{
    int currentColorID = 0; ///< 0: the vehicle's original colour
    int upgradeLevel = 0;
    int maxUpgradeLevel = 0; ///< as of when the record was created

    static void Describe(engine::Fields<GarageVehicleSerializableParameters>& fields);
};

/// The saved state of the garage: the chosen vehicle, and the changes to each.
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
    /// Takes over what was stored, in the records that others hold.
    void Take(const GarageConfig& stored);

private:
    engine::OrderedMap<VehicleType, std::shared_ptr<GarageVehicleSerializableParameters>> vehiclesParameters;
    VehicleType currentVehicleType = VehicleType::None;
};

class GarageConfigDataManager : public DataManagement::DocsDataManager, public engine::Living
{
public:
    static constexpr const char* FilePath = "Garage/GarageConfig";

    GarageConfigDataManager();
    static GarageConfigDataManager& Instance();

    GarageConfig& Config() { return config; }
    void SaveGarageConfig() { SaveData(FilePath, config); }

private:
    void Load();

    GarageConfig config;
};
}
