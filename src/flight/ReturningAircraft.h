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

/// An aircraft of which a crash leaves nothing. It stays where it was until time is turned back, or FlightManager lets it fly on
/// from the last ring.
class ReturningAircraft
{
public:
    virtual bool IsCrashed() const = 0;
    /// Shown again, it is held in its place until GoAfterRespawn.
    virtual void ManageAirplaneVisual(bool enable) = 0;
    virtual void HoldForRespawn() = 0;
    virtual void AnotherGo_airplane(const AirplaneData& saved) = 0;
    virtual void GoAfterRespawn() = 0;

protected:
    ~ReturningAircraft() = default;
    /// Who turns back time wants to see what with.
    void ShowUnlessCrashed(const engine::Handle<engine::SceneObject>& look) const;
};
}
