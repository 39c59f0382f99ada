/*
 * Mirrors a camera's picture by negating x in its projection: Invert toggles the state, and Mirror
 * applies it again before each draw.
 */
#include "InvertCamera.h"

#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<InvertCamera> registered;
}

void InvertCamera::OnStart()
{
    camera = Get<Camera>();
    if (!camera)
        return;
    On(camera->BeforeDraw, &InvertCamera::Mirror); // the window's aspect ratio may have changed
    if (PlayerInput::Instance().ReverseSteering())
        Invert(); // mirrored since the previous mission
}

void InvertCamera::Invert()
{
    if (!camera)
        return;
    invert = !invert;
    // Negating x reverses the winding of triangles, so culling has to change sides with it.
    camera->invertCulling = invert;
    if (const Handle<AudioListener> ears = Get<AudioListener>())
        ears->isMirrored = invert;
    camera->ResetProjection();
    Mirror();
}

void InvertCamera::Mirror()
{
    if (!invert)
        return;
    // Without this, a second call would negate x twice and undo the mirroring.
    camera->ResetProjection();
    camera->SetProjection(camera->Projection() * Matrix4::Scaling({-1, 1, 1}));
}
}
