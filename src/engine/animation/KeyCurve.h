#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Fields.h"

#include <vector>

namespace engine
{
/// A piecewise linear curve, constant outside its keys.
struct KeyCurve
{
    std::vector<Vector2> keys; ///< x, in ascending order, and the value there

    float At(float x) const;

    static void Describe(Fields<KeyCurve>& fields);
};
}
