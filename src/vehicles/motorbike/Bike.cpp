// The parts of a motorbike that differ in little from a car's.
#include "Bike.h"

#include "BikeDrivetrain.h"
#include "engine/data/Log.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarAirAlignUp.h"
#include "vehicles/wheeled/SoundController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Two axles with a single wheel each.
class BikeAxles : public Axles
{
protected:
    void CheckWheels() const override
    {
        if (!frontAxle.leftWheel)
            Log().Warning("KeltoBike: front wheel not assigned  (" + Object().Name() + ")");
        if (!rearAxle.leftWheel)
            Log().Warning("KeltoBike: rear wheel not assigned  (" + Object().Name() + ")");
    }
};

class BikeAirAlignUp : public CarAirAlignUp
{
};

/// While the motorbike stands, the engine sounds idle, whatever its revs.
class BikeSoundController : public SoundController
{
protected:
    bool SoundsIdle() const override { return drivetrain->wheelTireVelo < 0.5f && drivetrain->OnGround(); }
};

const Registered<Bike, BikeAxles, BikeDrivetrain, BikeAirAlignUp, BikeSoundController> registered;
}

void BikeDrivetrain::SetTransmission(Transmissions)
{
    Drivetrain::SetTransmission(Transmissions::RWD);
    drivetrainFraction = 1.01f;
}
}
