#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The target of cameras on a boat or a helicopter. Turns with the vehicle but hardly leans, so that the horizon stays calm.
class SteadyView : public engine::Component
{
public:
    float share = 0.3f; ///< fraction of the vehicle's lean

    static void Describe(engine::Fields<SteadyView>& fields);

protected:
    void OnUpdate() override;
};
}
