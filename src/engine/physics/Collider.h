#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"

namespace engine
{
class Fixture;
class RigidBody;
class Shape;
struct SurfaceMaterial;

/// A solid shape, or a trigger, which only reports overlaps. Belongs to the nearest rigid body on its object or a parent, else to the
/// scenery.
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
    /// True for scenery that vehicles can drive through, such as a hedge.
    bool GivesWay() const;

    /// The bounds that physics queries use. Also valid while the collider is disabled.
    Bounds WorldBounds() const;

protected:
    Collider();
    void OnEnable() override;
    void OnDisable() override;
    /// Derived classes call this when their shape has changed.
    void Reshape();

private:
    friend class Body;
    friend class Fixture;
    friend class Physics;

    /// May return null: then there is nothing to touch.
    virtual std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const = 0;
    virtual Vector3 ShapeCenter() const { return {}; } ///< in the object's local space

    std::unique_ptr<Fixture> fixture; ///< only while the collider is enabled
    bool isTrigger = false;
};
}
