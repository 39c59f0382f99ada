#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class EmergencyCheckpoint;
class StageObjectAnimation;

/// What is left of the work at an emergency, a fire for one. Opens when the work begins.
class FireBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar; ///< its left end stays where it is
    engine::Handle<StageObjectAnimation> graphicsAnimation; ///< from closed to open
    engine::Handle<engine::SceneObject> fireSign; ///< may be missing
    engine::Handle<engine::SceneObject> helpSign; ///< where somebody is taken along; may be missing

    static void Describe(engine::Fields<FireBar>& fields);

protected:
    void OnStart() override;

private:
    void Reset();
    void Open(EmergencyCheckpoint& checkpoint);
    void Close();
    engine::Routine Follow();

    engine::Handle<EmergencyCheckpoint> emCheckpoint;
};
}
