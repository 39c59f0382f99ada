#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Fields.h"

#include <vector>

namespace engine
{
/// A value that follows another one: straight from key to key, constant outside them.
struct KeyCurve
{
    std::vector<Vector2> keys; ///< x, rising, and the value there

    float At(float x) const;

    static void Describe(Fields<KeyCurve>& fields);
};
}
