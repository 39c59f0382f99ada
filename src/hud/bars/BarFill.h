#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps the round ends of its frame undistorted while the parent bar is scaled: the frame gets shorter, not flatter.
class BarFill : public engine::Component
{
public:
    float width = 0; ///< of the full bar, in the frame's units

    static void Describe(engine::Fields<BarFill>& fields);

protected:
    void OnLateUpdate() override;
};
}
