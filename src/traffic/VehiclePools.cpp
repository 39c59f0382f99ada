/*
 * Works out how many cars of each type to keep in the pools on this device. The sizes set up per
 * car type are regrouped into one rule per performance class, the same form that remote settings
 * have, so that either source can go through the same lookup. The chosen rule then overrides each
 * type's default size.
 */
#include "VehiclePools.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/scene/Template.h"
#include "mission/performance/DevicePerformance.h"

#include <algorithm>

using namespace engine;
using Performance::DevicePerformance;

namespace Trevalo::Traffic_v2
{
void Describe(Names<TrafficVehicleType>& names)
{
    using enum TrafficVehicleType;
    names.Add<Car0, Car1, Car2, Car3, Car4, Car5, Car6, Car7, Car8, Car9, Car10, Car11, Car12, Car13>();
}

void Pool::VehiclePool::Describe(Fields<VehiclePool>& fields)
{
    fields.Add<&VehiclePool::devicePerformance, &VehiclePool::vehiclePoolSize>();
}

void Pool::TrafficVehiclePoolData::Describe(Fields<TrafficVehiclePoolData>& fields)
{
    fields.Add<&TrafficVehiclePoolData::vehicleType, &TrafficVehiclePoolData::vehiclePrefab, &TrafficVehiclePoolData::defaultVehiclePool,
               &TrafficVehiclePoolData::vehiclePool>();
}

std::map<TrafficVehicleType, int> GetVehiclePoolSizes(const std::vector<Pool::TrafficVehiclePoolData>& vehicleData, WithoutRule otherwise)
{
    // The car's name is the key within a class, so if a type lists the same class twice, the later
    // size wins.
    std::map<Performance::DevicePerformanceClass, std::map<std::string, std::string>> byClass; // one rule for all kinds of cars
    for (const Pool::TrafficVehiclePoolData& data : vehicleData)
        for (const Pool::VehiclePool& pool : data.vehiclePool)
            byClass[pool.devicePerformance][NameOf(data.vehicleType)] = std::to_string(pool.vehiclePoolSize);
    Performance::DisabledFunctionalityParams own;
    for (const auto& [performanceClass, sizes] : byClass)
        own.classParams.push_back({performanceClass, sizes});

    const DevicePerformance& device = DevicePerformance::Instance();
    const Performance::DisabledFunctionalityParams* remote = device.GetRemoteSettings(Performance::PerformanceFunctionality::TRAFFIC);
    // Remote settings replace the local ones as a whole, if they define classes. `rule` may be
    // null, and may point into `own`, which therefore has to live until the sizes are done.
    const Performance::DisabledClassParam* rule = device.GetValueForCurrentClass(remote && remote->ClassDefined() ? remote : &own);
    // Without a rule the caller chooses between no cars at all and the default sizes used below.
    if (otherwise == WithoutRule::NoCars && (!rule || rule->parameters.empty()))
        return {};

    std::map<TrafficVehicleType, int> sizes;
    for (const Pool::TrafficVehiclePoolData& data : vehicleData)
    {
        // If a type occurs twice, the default of its first entry stays.
        int& size = sizes.try_emplace(data.vehicleType, data.defaultVehiclePool).first->second;
        if (rule)
            for (const auto& [name, value] : rule->parameters)
                if (EqualIgnoringCase(name, NameOf(data.vehicleType)))
                    size = ParseInt(value).value_or(size);
        // Holds for defaults and rules alike, so a negative size becomes 0 and a huge one
        // `largestPool`.
        size = std::clamp(size, 0, largestPool);
    }
    return sizes;
}
}
