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
    engine::Handle<engine::SceneObject> arrow; ///< its parent has to be turned by 180°, or it would point to the wrong side
    engine::Handle<engine::SceneObject> target;
    engine::Handle<engine::Camera> cam;

    static void Describe(engine::Fields<TargetDirection>& fields);

protected:
    void OnUpdate() override;
};
}
