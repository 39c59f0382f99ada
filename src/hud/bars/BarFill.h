#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps the round ends of the frame on its object while the bar above it is scaled: the frame gets shorter, not flatter.
class BarFill : public engine::Component
{
public:
    float width = 0; ///< of the full bar, as the frame counts it

    static void Describe(engine::Fields<BarFill>& fields);

protected:
    void OnLateUpdate() override;
};
}
