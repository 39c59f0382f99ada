#pragma once

#include "engine/object/Handle.h"
#include "mission/GameTypes.h"

namespace engine
{
struct Contact;
}

namespace Trevalo
{
class GameManager;
class Vehicle;

/// Saves each vehicle's damage, from one start of the game to the next.
class VehicleDamageManager : public engine::Living
{
public:
    static VehicleDamageManager& Instance();

    /// Subscribes to the current mission, only once for each game and vehicle.
    void Init();

    static float GetVehicleDamage(VehicleType vehicleType);
    static void SaveVehicleDamage(float damage, VehicleType vehicleType);
    /// 10 to 100, for an impact at `speed` m/s.
    static int PenaltyFor(float speed);

    float currentVehicleDamage = 0; ///< as it was loaded

private:
    void HandleVehicleLoaded();
    void SaveCurrentVehicleDamage() const;

    engine::Handle<GameManager> game;
    engine::Handle<Vehicle> vehicle;
    bool followsMenus = false;
};
}
