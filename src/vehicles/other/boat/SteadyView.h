#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// What cameras follow on a boat: it turns with the boat, but hardly rolls and pitches, so that the horizon stays calm.
class SteadyView : public engine::Component
{
public:
    float share = 0.3f; ///< of the boat's lean

    static void Describe(engine::Fields<SteadyView>& fields);

protected:
    void OnUpdate() override;
};
}
