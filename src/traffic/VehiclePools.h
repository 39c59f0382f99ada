#pragma once

#include "engine/object/Fields.h"
#include "mission/performance/DisabledFunctionalityParams.h"

#include <map>
#include <memory>

namespace engine
{
class Template;
}

namespace Trevalo::Traffic_v2
{
/// The kinds of cars that a scenery knows; what each looks like is the scenery's choice.
enum class TrafficVehicleType
{
    Car0,
    Car1,
    Car2,
    Car3,
    Car4,
    Car5,
    Car6,
    Car7,
    Car8,
    Car9,
    Car10,
    Car11,
    Car12,
    Car13,
};
void Describe(engine::Names<TrafficVehicleType>& names);

namespace Pool
{
struct VehiclePool
{
    Performance::DevicePerformanceClass devicePerformance = Performance::DevicePerformanceClass::Slow;
    int vehiclePoolSize = 10;

    static void Describe(engine::Fields<VehiclePool>& fields);
};

/// One kind of car, and how many of them there may be.
struct TrafficVehiclePoolData
{
    TrafficVehicleType vehicleType = TrafficVehicleType::Car0;
    std::shared_ptr<engine::Template> vehiclePrefab;
    int defaultVehiclePool = 0;           ///< used if no size fits the device's class
    std::vector<VehiclePool> vehiclePool; ///< for devices up to a class

    static void Describe(engine::Fields<TrafficVehiclePoolData>& fields);
};
}

/// The most cars of one kind that a pool is made with, whatever the configuration asks for.
inline constexpr int largestPool = 100;

/// What a device gets for which no sizes are configured.
enum class WithoutRule
{
    DefaultPools,
    NoCars,
};
/// How many cars each kind gets on this device: as the configuration says, else as the scenery does.
std::map<TrafficVehicleType, int> GetVehiclePoolSizes(const std::vector<Pool::TrafficVehiclePoolData>& vehicleData,
                                                      WithoutRule otherwise = WithoutRule::DefaultPools);
}
