#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// A place where the vehicle stands still while its crew works, at a fire for one. So far only what it tells: no level has
/// one.
class EmergencyCheckpoint : public engine::Component
{
public:
    static inline engine::Event<EmergencyCheckpoint&> ActionStarted;
    static inline engine::Event<EmergencyCheckpoint&> ActionStopped;
    static inline engine::Event<EmergencyCheckpoint&> ActionFinished;

    engine::Handle<engine::SceneObject> emergencyObject; ///< what its crew works at
    float percentFinished = 0; ///< 0 to 1
};
}
