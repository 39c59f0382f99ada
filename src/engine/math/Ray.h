/*
 * Gives points along a line by their distance from its origin.
 */
#pragma once

#include "Vector3.h"

namespace engine
{
struct Ray
{
    Vector3 origin;
    Vector3 direction; ///< of length 1

    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};
}
