/*
 * Decides from crash and rewind whether an aircraft's model is visible; a null model is left
 * alone.
 */
#include "ReturningAircraft.h"

#include "engine/object/SceneObject.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo
{
void ReturningAircraft::ShowUnlessCrashed(const Handle<SceneObject>& look) const
{
    if (look)
        look->SetActive(!IsCrashed() || GameStateRecorder::IsTurningBack());
}
}
