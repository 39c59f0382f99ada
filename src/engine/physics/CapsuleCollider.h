#pragma once

#include "Collider.h"

namespace engine
{
/// Stands upright along the object's y axis.
class CapsuleCollider : public Collider
{
public:
    static void Describe(Fields<CapsuleCollider>& fields);

    const Vector3& Center() const { return center; }
    void SetCenter(const Vector3& value);
    float Radius() const { return radius; }
    void SetRadius(float value);
    float Height() const { return height; }
    void SetHeight(float value); ///< from tip to tip; a sphere when less than two radii

private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;
    Vector3 ShapeCenter() const override { return center; }

    Vector3 center;
    float radius = 0.5f;
    float height = 2;
};
}
