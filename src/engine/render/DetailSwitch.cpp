#include "DetailSwitch.h"

#include "Camera.h"
#include "Quality.h"
#include "Renderer.h"

namespace engine
{
namespace
{
const Registered<DetailSwitch> registered;
}

void DetailSwitch::Describe(Fields<DetailSwitch>& fields)
{
    fields.Add<&DetailSwitch::near, &DetailSwitch::far, &DetailSwitch::distance>();
}

void DetailSwitch::OnStart()
{
    const Handle<Renderer> renderer = near->FindBelow<Renderer>(Including::Inactive);
    middle = renderer ? renderer->WorldBounds().center : near->Position();
}

void DetailSwitch::OnLateUpdate()
{
    const Handle<Camera> camera = Camera::Main();
    const bool isNear = camera && Distance(camera->Position(), middle) < distance * Quality::Current().Detail();
    near->SetActive(isNear);
    far->SetActive(!isNear);
}
}
