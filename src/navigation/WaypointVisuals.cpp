/*
 * Registers the four visuals and sets up the two that show a model, the buoy with a copy of its
 * outline frame.
 */
#include "WaypointVisuals.h"

#include "FrameVisual.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ParticleWaypointVisualColumn, ParticleWaypointVisualLetter, FBXWaypointVisual, ParticleWaypointVisualBuoy> registered;
}

void FBXWaypointVisual::OnCreate()
{
    // Set before the base class's OnCreate, so that it already holds while that runs.
    allowColorChanges = false;
    ParticleWaypointVisual::OnCreate();
}

void ParticleWaypointVisualBuoy::Describe(Fields<ParticleWaypointVisualBuoy>& fields)
{
    fields.Base<FBXWaypointVisual>().Add<&ParticleWaypointVisualBuoy::frame>();
}

void ParticleWaypointVisualBuoy::OnCreate()
{
    FBXWaypointVisual::OnCreate();
    if (!frame)
        return;
    const Handle<SceneObject> outline = frame->Copy({.parent = &Object(), .name = "OutlineFrame"});
    outline->Get<WaypointVisual>()->SetSize(startingBounds.Size());
    outline->SetPose(Position(), Rotation());
}

void ParticleWaypointVisualBuoy::SetSize(const Vector3& value)
{
    StretchTo(value);
    const Vector3 scale = Object().LocalScale();
    // Keeps x and z as StretchTo left them, but a height of 2 becomes a local scale of 2.
    Object().SetLocalScale({scale.x, value.y, scale.z});
}
}
