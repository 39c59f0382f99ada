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

    /// The player hasn't got it yet.
    bool IsWorthShowing() const override;
};
}
