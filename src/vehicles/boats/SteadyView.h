#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// What cameras follow on a boat or a helicopter: it turns with that, but hardly leans, so that the horizon stays calm.
class SteadyView : public engine::Component
{
public:
    float share = 0.3f; ///< of the vehicle's lean

    static void Describe(engine::Fields<SteadyView>& fields);

protected:
    void OnUpdate() override;
};
}
