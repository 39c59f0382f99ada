#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// An advert for a vehicle of the game.
class VehicleAdvert : public engine::Component
{
public:
    VehicleType vehicle = VehicleType::Predator;

    static void Describe(engine::Fields<VehicleAdvert>& fields) { fields.Add<&VehicleAdvert::vehicle>(); }

    /// The player hasn't got it yet.
    bool IsWorthShowing() const;
};
}
