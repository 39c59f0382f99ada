/*
 * Builds a rectangular frame from copies of two templates and lays it out again whenever the size
 * changes. The first layout measures a corner, creates the eight pieces and collects their
 * renderers; later ones reuse the pieces and only move and stretch them. Colour and visibility are
 * left to the base class.
 */
#include "FrameVisual.h"

#include "base/util/Util.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FrameVisual, FrameVisualSquare> registered;
}

void FrameVisual::Describe(Fields<FrameVisual>& fields)
{
    fields.Base<ParticleWaypointVisual>().Add<&FrameVisual::frameSide, &FrameVisual::frameCorner>();
}

void FrameVisual::OnCreate()
{
    // Must be set before the base class runs, since its InitMaterials reads the default colours by
    // this name.
    materialColorPorperty = "_Color";
    ParticleWaypointVisual::OnCreate();
}

void FrameVisual::SetSize(const Vector3& value)
{
    size = value;
    SetupFrame();
}

void FrameVisual::SetupFrame()
{
    const bool isFirstLayout = !frameObjects[0];
    if (isFirstLayout)
    {
        const Handle<SceneObject> corner = frameCorner->Copy();
        cornerSize = Util::CalculateObjectBounds(*corner).extents * 2;
        corner->DestroyNow();
    }
    const Vector3 half = size / 2;
    // Corners are placed by their middle, half a corner inside the edge. With a width of 3 and
    // corners of 0.5 they stand at 1.25 on either side, and the bar between them is 2 long.
    const Vector3 corner = half - cornerSize / 2;
    Place(0, "FrontRight", {corner.x, 0, corner.z}, 0, 0);
    Place(1, "FrontLeft", {-corner.x, 0, corner.z}, 270, 0);
    Place(2, "BackLeft", {-corner.x, 0, -corner.z}, 180, 0);
    Place(3, "BackRight", {corner.x, 0, -corner.z}, 90, 0);
    const float width = size.x - 2 * cornerSize.x;
    const float length = size.z - 2 * cornerSize.z;
    Place(4, "Front", {0, 0, half.z}, 90, width);
    Place(5, "Left", {-half.x, 0, 0}, 0, length);
    Place(6, "Right", {half.x, 0, 0}, 0, length);
    Place(7, "Back", {0, 0, -half.z}, 90, width);
    if (isFirstLayout)
    {
        // The pieces exist only now, so the renderers and their default colours have to be
        // collected again.
        renderers = FindAllBelow<Renderer>(Including::Inactive);
        InitMaterials();
    }
}

void FrameVisual::Place(int slot, const char* name, const Vector3& position, float yaw, float length)
{
    Handle<SceneObject>& piece = frameObjects[slot];
    if (!piece)
        piece = (slot < 4 ? frameCorner : frameSide)->Copy({.parent = &Object(), .name = name});
    piece->SetLocalPosition(position);
    if (length != 0)
    {
        piece->SetRotation({}); // bounds are those along the world's axes
        // Undoes the stretching of an earlier layout, which would otherwise be measured too.
        piece->SetLocalScale(Vector3::One());
        const float unscaled = Util::CalculateObjectBounds(*piece).extents.z * 2 / Object().Scale().z;
        piece->SetLocalScale({1, 1, length / unscaled});
    }
    piece->SetLocalRotation(Quaternion::Euler(0, yaw, 0));
}

void FrameVisualSquare::OnCreate()
{
    materialColorPorperty = "_Color";
    ParticleWaypointVisual::OnCreate();
}
}
