#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace engine
{
class Renderer;
}

namespace Yard
{
/// Shows a vehicle's simple model in place of the full one while the camera is far away. The vehicle itself stays as it is: it stands on
/// its wheels, can be hit, and who sits in it is seen.
class PlainFromAfar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> plain; ///< the last child, inactive; its parts replace those of the same names
    float distance = 45;                       ///< metres, at full detail

    static void Describe(engine::Fields<PlainFromAfar>& fields);

protected:
    void OnLateUpdate() override;

private:
    std::vector<engine::Handle<engine::Renderer>> replaced;
};
}
