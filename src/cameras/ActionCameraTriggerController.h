#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// Begins a shot from the roadside when the vehicle drives in, or ends it: which of them says its object's name.
class ActionCameraTriggerController : public Levels::LevelElement
{
public:
    std::vector<engine::Vector3> camPositions; ///< of which a shot takes one by chance

protected:
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    void ElementParametersLoaded() override;
    void ElementParametersSaving() override;

private:
    bool triggered = false; ///< a vehicle is inside
};
}
