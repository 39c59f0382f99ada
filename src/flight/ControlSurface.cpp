/*
 * Turns a flap about its hinge after the stick. Each late update eases the input towards what
 * Target() picks for this kind of flap, shapes it by the curve and sets the angle from the pose
 * kept in OnStart().
 */
#include "ControlSurface.h"

#include "FlightManager.h"
#include "engine/math/Approach.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ControlSurface> registered;
}

void Describe(Names<ModelPivotType>& names)
{
    using enum ModelPivotType;
    names.Add<PivotLAileron, PivotRAileron, PivotRudder, PivotStabilator>();
}

void ControlSurface::Describe(Fields<ControlSurface>& fields)
{
    using C = ControlSurface;
    fields.Add<&C::MaxDeflectionDegrees, &C::ModelRotationAxis, &C::InputCurve, &C::modelPivot, &C::useFlightManager, &C::sensitivity>();
}

void ControlSurface::OnStart()
{
    ModelRotationAxis = Normalized(ModelRotationAxis);
    // Rest pose: deflections are set from here, so they don't add up from frame to frame.
    InitialModelRotation = Object().LocalRotation();
}

float ControlSurface::Target() const
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    const PlayerInput& player = PlayerInput::Instance();
    const bool shared = flight && useFlightManager;
    const float horizontal = shared ? flight->axisHorizontal : player.CyclicLeftRight();
    const float vertical = shared ? flight->axisVertical : player.CyclicUpDown();
    switch (modelPivot)
    {
    // Ailerons move oppositely: with the axis at 1, the left one gets −1 and the right one 1.
    case ModelPivotType::PivotLAileron: return -horizontal;
    case ModelPivotType::PivotRAileron:
    case ModelPivotType::PivotRudder: return horizontal;
    case ModelPivotType::PivotStabilator: return vertical;
    }
    return 0;
}

void ControlSurface::OnLateUpdate()
{
    input = Lerp(input, Target(), GameTime().Delta() * sensitivity);
    // The curve sees only the size of the input, and the sign comes back afterwards: an input of
    // −1 gives −30 degrees with the defaults.
    const float deflection = InputCurve.At(std::abs(input)) * Sign(input) * MaxDeflectionDegrees;
    Object().SetLocalRotation(InitialModelRotation * Quaternion::AngleAxis(deflection, ModelRotationAxis));
}
}
