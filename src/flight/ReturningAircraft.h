#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// Where and how an aircraft goes on after a crash.
struct AirplaneData
{
    engine::Quaternion airplaneRot{0, 0, 0, 0};
    engine::Vector3 airplanePos;
    bool wasOnLand = true;
};

/// An aircraft that disappears in a crash. It is held in place until the player rewinds, or until FlightManager respawns it at the last
/// ring.
class ReturningAircraft
{
public:
    virtual bool IsCrashed() const = 0;
    /// False hides it as crashed. True shows it again, still held in place until GoAfterRespawn.
    virtual void ManageAirplaneVisual(bool enable) = 0;
    virtual void HoldForRespawn() = 0;
    virtual void AnotherGo_airplane(const AirplaneData& saved) = 0;
    virtual void GoAfterRespawn() = 0;

protected:
    ~ReturningAircraft() = default;
    /// Hides the model after a crash, except during a rewind.
    void ShowUnlessCrashed(const engine::Handle<engine::SceneObject>& look) const;
};
}
