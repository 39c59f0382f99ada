#pragma once

#include "StoreItems.h"
#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows how many missions of a vehicle are won, such as "3/5", or a lock if the player doesn't own it. A player who has unlocked
/// one of its missions is given the vehicle.
class MissionCountForSpecifiedVehicle : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> stateUnlocked;
    engine::Handle<engine::SceneObject> stateLocked;
    engine::Handle<engine::TextSprite> spriteText;
    VehicleType vehicleType = VehicleType::None; ///< none: that of the `GarageVehicleTypeID` at or above its object
    int VehicleIndex = 0;                        ///< its place in the order of the vehicles

    static void Describe(engine::Fields<MissionCountForSpecifiedVehicle>& fields);

    void SetGarageVehicle(VehicleType value);

protected:
    void OnStart() override;

private:
    void Refresh();
    void CountMissions();
    void CheckProgress();
    bool HasReachedMission() const;
    bool IsLocked() const;

    std::optional<Scoring::StoreItemID> iap; ///< the item that unlocks the vehicle; none: it is free
};
}
