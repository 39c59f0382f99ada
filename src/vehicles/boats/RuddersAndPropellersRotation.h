#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Spins propellers with throttle and brake, and swings rudders with the steering.
class RuddersAndPropellersRotation : public engine::Component
{
public:
    enum class RotationAxis
    {
        X = 0,
        Y = 1,
        Z = 2,
        minusX = 3,
        minusY = 4,
        minusZ = 5,
    };

    std::vector<engine::Handle<engine::SceneObject>> rudders;
    float maxRudderAngle = 45;
    float rudderRotationAngle = 20; ///< degrees a second
    RotationAxis ruddersRotationAxle = RotationAxis::Y;
    std::vector<engine::Handle<engine::SceneObject>> propellers; ///< neighbours turn in opposite directions
    RotationAxis propellersRotationAxle = RotationAxis::Z;
    float dx = 15; ///< change of a propeller's speed per frame

    static void Describe(engine::Fields<RuddersAndPropellersRotation>& fields);

    /// Degrees a second in the next frame. It starts with a jump, and never lingers near zero.
    static float NextSpin(float spin, float throttle, float brake, float dx);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void RotatePropellers();
    void RotateRudders();

    float propellersRotationAngle = 0; ///< degrees a second
    float rudderStartYRotation = 0;
};
void Describe(engine::Names<RuddersAndPropellersRotation::RotationAxis>& names);
}
