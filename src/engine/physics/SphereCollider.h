/*
 * Keeps a sphere's centre and radius, which change through setters so that Reshape() follows, and
 * hands the scaled shape and the centre to the collider base.
 */
#pragma once

#include "Collider.h"

namespace engine
{
/// Stays a sphere when scaled unevenly: the largest scale counts.
class SphereCollider : public Collider
{
public:
    static void Describe(Fields<SphereCollider>& fields);

    const Vector3& Center() const { return center; }
    void SetCenter(const Vector3& value);
    float Radius() const { return radius; }
    void SetRadius(float value);

private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;
    Vector3 ShapeCenter() const override { return center; }

    Vector3 center;
    float radius = 0.5f;
};
}
