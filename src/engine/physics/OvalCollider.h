#pragma once

#include "BoxCollider.h"

namespace engine
{
/// As high as its box, and seen from above an oval that fills it, with round corners.
class OvalCollider : public BoxCollider
{
private:
    std::shared_ptr<const Shape> MakeShape(const Vector3& scale) const override;
};
}
