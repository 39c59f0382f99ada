#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class EmergencyCheckpoint;
class StageObjectAnimation;

/// Progress at an emergency: how much of a fire is left, or how far a person has been helped. Opens when the work begins.
class FireBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar;                ///< remaining work; scales from its left end
    engine::Handle<engine::SceneObject> done;               ///< finished work; may be missing
    engine::Handle<StageObjectAnimation> graphicsAnimation; ///< from closed to open
    engine::Handle<engine::SceneObject> fireSign;           ///< may be missing
    engine::Handle<engine::SceneObject> helpSign;           ///< shown instead of fireSign when a person is picked up; may be missing

    static void Describe(engine::Fields<FireBar>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Reset();
    void Open(EmergencyCheckpoint& checkpoint);
    void Close();

    engine::Handle<EmergencyCheckpoint> emCheckpoint;
};
}
