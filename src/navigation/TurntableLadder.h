#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class LadderWork;

/// The ladder of the ladder truck, on the base that turns. It rises towards a fire while the crew works there, and to what LadderWork asks
/// for.
class TurntableLadder : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> ladder;
    engine::Handle<engine::SceneObject> top; ///< slides along it
    float raised = 0;                        ///< 0 to 1
    float yaw = 0;                           ///< degrees, when it is raised
    float pitch = 0;

    static void Describe(engine::Fields<TurntableLadder>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 joint; ///< where both are hinged
    engine::Handle<LadderWork> inHand;
};
}
