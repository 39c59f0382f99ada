#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class EmergencyCheckpoint;
class StageObjectAnimation;

/// The work at an emergency: how much of a fire is left, or how far somebody has been helped. Opens when the work begins.
class FireBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar;                ///< what is left; its left end stays where it is
    engine::Handle<engine::SceneObject> done;               ///< grows meanwhile; may be missing
    engine::Handle<StageObjectAnimation> graphicsAnimation; ///< from closed to open
    engine::Handle<engine::SceneObject> fireSign;           ///< may be missing
    engine::Handle<engine::SceneObject> helpSign;           ///< where somebody is taken along; may be missing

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
