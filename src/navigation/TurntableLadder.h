#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class LadderWork;

/// The ladder truck's ladder, on its turntable. Rises towards a fire while the crew works there, and to the target of a LadderWork.
class TurntableLadder : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> ladder;
    engine::Handle<engine::SceneObject> top; ///< upper section, which slides along the ladder
    float raised = 0;                        ///< 0 to 1
    float yaw = 0;                           ///< degrees, when fully raised
    float pitch = 0;

    static void Describe(engine::Fields<TurntableLadder>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 joint; ///< hinge of both sections
    engine::Handle<LadderWork> inHand;
};
}
