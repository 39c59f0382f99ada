/*
 * Passes a clipping rectangle, which follows the object, to the sprite planes that were added, and
 * does so only when it has changed.
 */
#include "ClipArea.h"

#include "SpritePlane.h"

namespace engine
{
namespace
{
const Registered<ClipArea> registered;
const PropertyId clipRect = "_ClipRect"; ///< centre and size
}

void ClipArea::Describe(Fields<ClipArea>& fields) { fields.Add<&ClipArea::offset, &ClipArea::width, &ClipArea::height>(); }

void ClipArea::AddPlane(Handle<SpritePlane> plane)
{
    planes.push_back(plane);
    // Forgets what was sent, so that a plane added while the area stands still gets the rectangle
    // too.
    sent = {};
}

void ClipArea::OnLateUpdate()
{
    const Vector3 at = Position();
    const Vector4 rect{at.x + offset.x, at.y + offset.y, width, height};
    if (rect == sent)
        return;
    sent = rect;
    // Planes that are gone must be dropped before the loop below follows their handles.
    std::erase_if(planes, [](const Handle<SpritePlane>& plane) { return !plane; });
    for (const Handle<SpritePlane>& plane : planes)
        plane->perDraw.SetVector(clipRect, rect);
}
}
