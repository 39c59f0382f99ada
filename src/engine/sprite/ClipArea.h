#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;

/// Clips sprites to a rectangle around its object, in world units.
class ClipArea : public Component
{
public:
    Vector2 offset;
    float width = 0;
    float height = 0;

    static void Describe(Fields<ClipArea>& fields);

    void AddPlane(Handle<SpritePlane> plane);

protected:
    void OnLateUpdate() override;

private:
    std::vector<Handle<SpritePlane>> planes;
    Vector4 sent;
};
}
