/*
 * Holds the chosen vehicle and a record of changes for each vehicle type, and loads and saves them
 * as one document. Records are made on first request and handed out as shared pointers, so a
 * caller that changes one changes the garage itself. Nothing is written until SaveGarageConfig is
 * called.
 */
#include "GarageConfig.h"

#include "GarageUpgrades.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"

namespace Trevalo
{
void GarageVehicleSerializableParameters::Describe(engine::Fields<GarageVehicleSerializableParameters>& fields)
{
    using Parameters = GarageVehicleSerializableParameters;
    fields.Add<&Parameters::currentColorID, &Parameters::upgradeLevel, &Parameters::maxUpgradeLevel>();
}

/// Stored records hold the chosen vehicle twice.
void GarageConfig::Describe(engine::Fields<GarageConfig>& fields)
{
    fields.Add<&GarageConfig::vehiclesParameters, &GarageConfig::currentVehicleType>().Add(
        "CurrentVehicleType", &GarageConfig::CurrentVehicleType, &GarageConfig::SetCurrentVehicleType);
}

void GarageConfig::SetCurrentVehicleType(VehicleType value)
{
    // The value is stored before the event goes out, so listeners already read the new one.
    // Choosing the same vehicle again raises nothing.
    if (std::exchange(currentVehicleType, value) != value)
        CurrentGarageVehicleTypeChanged.Raise(value);
}

std::shared_ptr<GarageVehicleSerializableParameters> GarageConfig::GetSerializableParameters(VehicleType type)
{
    // The lookup adds an empty entry for a new type, which is filled at once, so callers don't get
    // null. A new record starts with the original colour, no upgrade, and as many levels as there
    // are tuning files.
    std::shared_ptr<GarageVehicleSerializableParameters>& record = vehiclesParameters[type];
    if (!record)
        record = std::make_shared<GarageVehicleSerializableParameters>(0, 0, GarageUpgrades::GetMaxUpgradeLevelForVehicle(type));
    return record;
}

void GarageConfig::Take(const GarageConfig& stored)
{
    // Copies the values into the existing records instead of swapping the pointers; otherwise
    // those who hold a record would keep changing one that is no longer saved. Types that are
    // absent from the stored data keep their records.
    for (const auto& [type, record] : stored.vehiclesParameters)
        if (record)
            *GetSerializableParameters(type) = *record;
    // Comes last, so that listeners find the records already loaded.
    SetCurrentVehicleType(stored.currentVehicleType);
}

std::string GarageConfig::ToString() const
{
    using engine::ToText;
    std::string text = "[GARAGE CONFIG]\nCurrentVehicleType: " + engine::NameOf(currentVehicleType) +
                       ", Vehicles Count: " + ToText(int(vehiclesParameters.size()));
    for (const auto& [type, record] : vehiclesParameters)
        text += "\n" + engine::NameOf(type) + ": currentColorID=" + ToText(record->currentColorID) +
                ", upgradeLevel=" + ToText(record->upgradeLevel) + ", maxUpgradeLevel=" + ToText(record->maxUpgradeLevel);
    return text;
}

GarageConfigDataManager& GarageConfigDataManager::Instance() { return engine::World::Current().Get<GarageConfigDataManager>(); }

GarageConfigDataManager::GarageConfigDataManager()
{
    Load();
    // Loads again when the remote preferences have arrived. If nothing is stored, the present
    // state stays.
    PluginAgents::RemotePrefsAgent::RemotePrefsLoadedHandler.Add(this, &GarageConfigDataManager::Load);
}

void GarageConfigDataManager::Load()
{
    if (const std::shared_ptr<GarageConfig> stored = LoadData<GarageConfig>(FilePath))
        config.Take(*stored);
}
}
