#include "InvertCamera.h"

#include "engine/render/Camera.h"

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
    if (camera)
        On(camera->BeforeDraw, &InvertCamera::Mirror); // the window may have changed its form
}

void InvertCamera::Invert()
{
    if (!camera)
        return;
    invert = !invert;
    camera->invertCulling = invert;
    camera->ResetProjection();
    Mirror();
}

void InvertCamera::Mirror()
{
    if (!invert)
        return;
    camera->ResetProjection();
    camera->SetProjection(camera->Projection() * Matrix4::Scaling({-1, 1, 1}));
}
}
