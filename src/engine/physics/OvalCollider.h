#pragma once

#include "BoxCollider.h"

namespace engine
{
/// A box with very round vertical edges: seen from above, it is an oval.
class OvalCollider : public BoxCollider
{
private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;
};
}
