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

/// Remembers for each vehicle how much it has suffered, from one start of the game to the next.
class VehicleDamageManager : public engine::Living
{
public:
    static VehicleDamageManager& Instance();

    /// Follows the mission of this moment; each game and vehicle once.
    void Init();

    static float GetVehicleDamage(VehicleType vehicleType);
    static void SaveVehicleDamage(float damage, VehicleType vehicleType);
    /// 10 to 100, for what hits at so many metres a second.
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
