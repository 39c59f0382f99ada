#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// A propeller of the player's aircraft. Also for its blurred image, which doesn't turn and is only shown from some thrust on.
class SpinsWithThrust : public engine::Component
{
public:
    float fastest = 0;   ///< degrees a second at full thrust
    float shownFrom = 0; ///< as a share of full thrust

    static void Describe(engine::Fields<SpinsWithThrust>& fields);

protected:
    void OnUpdate() override;
};
}
