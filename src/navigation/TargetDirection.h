#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Turns an arrow of the HUD to a target, as a camera sees it.
class TargetDirection : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> arrow;
    engine::Handle<engine::SceneObject> target;
    engine::Handle<engine::Camera> cam;

    static void Describe(engine::Fields<TargetDirection>& fields);

protected:
    void OnUpdate() override;
};
}
