/*
 * Shows one of two models by the camera's distance. OnStart measures where the near model's middle
 * lies and finds the far one's renderer; OnLateUpdate then switches both objects, sharing one
 * camera lookup a frame.
 */
#include "DetailSwitch.h"

#include "Camera.h"
#include "Quality.h"
#include "Renderer.h"
#include "engine/object/World.h"

namespace engine
{
namespace
{
const Registered<DetailSwitch> registered;

/// Looks up the main camera once a frame, since a town has hundreds of DetailSwitches.
struct Viewer
{
    Handle<Camera> camera;
    int frame = -1;

    static const Handle<Camera>& Now()
    {
        Viewer& viewer = World::Current().Get<Viewer>();
        if (viewer.frame != GameTime().Frame())
            viewer = {Camera::Main(), GameTime().Frame()};
        return viewer.camera;
    }
};
}

void DetailSwitch::Describe(Fields<DetailSwitch>& fields)
{
    fields.Add<&DetailSwitch::near, &DetailSwitch::far, &DetailSwitch::distance>();
}

void DetailSwitch::OnStart()
{
    const Handle<Renderer> renderer = near->FindBelow<Renderer>(Including::Inactive);
    // An offset along the world's axes: it follows the object when it moves, not when it turns.
    middle = (renderer ? renderer->WorldBounds().center : near->Position()) - Position();
    plain = far->FindBelow<Renderer>(Including::Inactive);
}

void DetailSwitch::OnLateUpdate()
{
    const Handle<Camera>& camera = Viewer::Now();
    // Without a camera the far model shows. A distance of 60 at a detail of 0.5 switches at 30
    // metres.
    const bool isNear = camera && Distance(camera->Position(), Position() + middle) < distance * Quality::Current().Detail();
    near->SetActive(isNear);
    far->SetActive(!isNear);
}
}
