/*
 * Switches between two models of an object by the main camera's distance. The active state of the
 * plain model tells which one is shown, so work is done only when that changes.
 */
#include "PlainFromAfar.h"

#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Yard
{
namespace
{
const Registered<PlainFromAfar> registered;
}

void PlainFromAfar::Describe(Fields<PlainFromAfar>& fields) { fields.Add<&PlainFromAfar::plain, &PlainFromAfar::distance>(); }

void PlainFromAfar::OnLateUpdate()
{
    const Handle<Camera> camera = Camera::Main();
    // Without a camera it counts as near. At a detail of 0.5, 45 m become 22.5 m.
    const bool isFar = camera && Distance(camera->Position(), Position()) > distance * Quality::Current().Detail();
    if (isFar == plain->IsActive())
        return;
    // Collected at the first switch and kept; the plain model is still inactive then, so the
    // search must include inactive parts.
    if (isFar && replaced.empty())
        for (const Handle<Renderer>& part : plain->FindAllBelow<Renderer>(Including::Inactive))
            if (const Handle<SceneObject> full = Object().FindBelow(part->Object().Name()))
                if (const Handle<Renderer> renderer = full->FindBelow<Renderer>())
                    replaced.push_back(renderer);
    for (const Handle<Renderer>& part : replaced)
        part->SetEnabled(!isFar);
    plain->SetActive(isFar);
}
}
