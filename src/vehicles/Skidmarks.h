#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The marks that sliding wheels leave on the ground, as strips of sections.
class Skidmarks : public engine::Component
{
public:
    float markWidth = 0.275f; ///< metres; a wheel writes its own before each addition

    /// Adds a section after `lastIndex`, or begins a strip with −1. Gives the index to hand in next time.
    /// So far nothing is drawn.
    int AddSkidMark(const engine::Vector3&, const engine::Vector3&, float, int) { return -1; }
};
}
