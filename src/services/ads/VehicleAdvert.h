#pragma once

#include "mission/GameTypes.h"
#include "publisher/ads/adapters/OwnAdvert.h"

namespace Trevalo
{
/// An advert for a vehicle of the game.
class VehicleAdvert : public OwnAdvert
{
public:
    VehicleType vehicle = VehicleType::Predator;

    static void Describe(engine::Fields<VehicleAdvert>& fields) { fields.Add<&VehicleAdvert::vehicle>(); }

    /// True until the player owns the vehicle.
    bool IsWorthShowing() const override;
};
}
