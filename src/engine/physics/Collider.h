#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"

namespace engine
{
class Fixture;
class RigidBody;
class Shape;
struct SurfaceMaterial;

/// A form that others bump into, or, as a trigger, notice. It is part of the nearest body at or above its object; without
/// one it is scenery.
class Collider : public Component
{
public:
    std::shared_ptr<SurfaceMaterial> material;

    ~Collider() override;

    static void Describe(Fields<Collider>& fields);

    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool value);

    /// None for scenery.
    Handle<RigidBody> Body() const;
    /// Scenery that one can drive through, as a hedge.
    bool GivesWay() const;

    /// As queries see it, also while the collider is switched off.
    Bounds WorldBounds() const;

protected:
    Collider();
    void OnEnable() override;
    void OnDisable() override;
    /// A derived class calls it when its form has changed.
    void Reshape();

private:
    friend class Body;
    friend class Fixture;
    friend class Physics;

    /// The centre is given in the object's unscaled axes. The shape may be null: then there is nothing to touch.
    virtual std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const = 0;
    virtual Vector3 ShapeCenter() const { return {}; }

    std::unique_ptr<Fixture> fixture; ///< while it takes part
    bool isTrigger = false;
};
}
