/*
 * Keeps a box's centre and size in local space and supplies them to Collider through two private
 * overrides.
 */
#pragma once

#include "Collider.h"

namespace engine
{
class BoxCollider : public Collider
{
public:
    static void Describe(Fields<BoxCollider>& fields);

    const Vector3& Center() const { return center; }
    void SetCenter(const Vector3& value);
    const Vector3& Size() const { return size; }
    void SetSize(const Vector3& value); ///< may be 0 along an axis

private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;
    Vector3 ShapeCenter() const override { return center; }

    Vector3 center;
    // Unscaled: MakeShape multiplies it by the object's scale.
    Vector3 size{1, 1, 1};
};
}
