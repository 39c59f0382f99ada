/*
 * Keeps the camera points of a trigger in the level and reacts when the player's vehicle enters
 * it. The object's name picks between starting and ending a shot, which ActionCameraController
 * then runs. The flag triggered blocks further entries until an exit clears it.
 */
#include "ActionCameraTriggerController.h"

#include "ActionCameraController.h"
#include "engine/data/Random.h"
#include "engine/physics/Collider.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ActionCameraTriggerController> registered;

using Floats = Array<float>;
}

void ActionCameraTriggerController::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // Cleared before the checks, so that loading again without points leaves none from the time
    // before.
    camPositions.clear();
    if (!elementParameters)
        return;
    const auto found = elementParameters->find("vectorFloats");
    const Array<Floats>* triples = found == elementParameters->end() ? nullptr : found->second.As<Array<Floats>>();
    if (!triples)
        return;
    for (const Floats& point : *triples)
        if (point.size() == 3)
            camPositions.push_back({point[0], point[1], point[2]});
        else
            Log().Warning("A point of " + Object().Name() + " isn't three numbers and is left out");
}

void ActionCameraTriggerController::ElementParametersSaving()
{
    // The base call comes first, as the entries below go into elementParameters, which has to
    // exist by then.
    LevelElement::ElementParametersSaving();
    Array<Floats> triples;
    for (const Vector3& point : camPositions)
        triples.push_back({point.x, point.y, point.z});
    (*elementParameters)["vectorFloats"] = triples;
    (*elementParameters)["cameraAmount"] = int(camPositions.size());
}

void ActionCameraTriggerController::OnTriggerEnter(Collider& collider)
{
    // Other colliders fail the first test and leave the flag alone. The flag is set even if no
    // shot follows, for example because the vehicle is too slow.
    if (!IsPlayersVehicle(collider) || std::exchange(triggered, true))
        return;
    const Handle<ActionCameraController> shots = ActionCameraController::Instance();
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!shots || !vehicle)
        return;
    if (Object().Name() == "Skerrow_ActionCamOutTrigger")
        shots->DisactivateActionCam(false);
    else if (Object().Name() == "Skerrow_ActionCamInTrigger" && vehicle->Velocity() > shots->minSpeedForActionCamTrigger)
    {
        // Without points, the camera films from where it stands.
        if (!camPositions.empty())
            shots->Object().SetPosition(camPositions[std::size_t(Random().Int(0, int(camPositions.size())))]);
        shots->ActivateActionCam();
    }
}

void ActionCameraTriggerController::OnTriggerExit(Collider& collider)
{
    if (IsPlayersVehicle(collider))
        triggered = false;
}
}
