#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace engine
{
class Renderer;
}

namespace Yard
{
/// Draws a vehicle's simple model instead of the full one while the camera is far away. Its wheels and colliders stay as they are, and the
/// people in it stay visible.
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
