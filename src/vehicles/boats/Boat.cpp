#include "Boat.h"

#include "BoatController.h"
#include "engine/object/World.h"
#include "mission/level/GameFinishMonitor.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Boat> registered;
}

Handle<BoatController> Boat::BoatController() const
{
    if (!boatController)
        boatController = Get<Trevalo::BoatController>();
    return boatController;
}

void Boat::SetCanDrive(bool value)
{
    Vehicle::SetCanDrive(value);
    if (const auto controller = BoatController())
        controller->canControl = value;
}

bool Boat::ManualReverse() const
{
    const auto controller = BoatController();
    return controller ? controller->autoReverse : Vehicle::ManualReverse();
}

void Boat::SetManualReverse(bool value)
{
    Vehicle::SetManualReverse(value);
    if (const auto controller = BoatController())
        controller->autoReverse = value;
}

float Boat::SteeringSensitivity() const
{
    const auto controller = BoatController();
    return controller ? controller->steerSensivity : Vehicle::SteeringSensitivity();
}

void Boat::SetSteeringSensitivity(float value)
{
    Vehicle::SetSteeringSensitivity(value);
    if (const auto controller = BoatController())
        controller->steerSensivity = value;
}

bool Boat::CorrectApproachAngle() const
{
    const Handle<Levels::GameFinishMonitor> goal = World::Current().Find<Levels::GameFinishMonitor>();
    return (goal && goal->AcceptsAnyAngle()) || Vehicle::CorrectApproachAngle();
}
}
