#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// Starts or ends a roadside shot when the vehicle drives in; its object's name decides which.
class ActionCameraTriggerController : public Levels::LevelElement
{
public:
    std::vector<engine::Vector3> camPositions; ///< a shot takes one of them at random

protected:
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    void ElementParametersLoaded() override;
    void ElementParametersSaving() override;

private:
    bool triggered = false; ///< a vehicle is inside
};
}
