#pragma once

#include "vehicles/wheeled/Wheel.h"

namespace Trevalo
{
/// A motorbike's wheel. It looks for the ground straight below, however the body stands, and leans with the chassis.
class BikeWheel : public Wheel
{
public:
    bool useSphereCast = true; ///< finds the ground with a sphere; false: with a ray from its centre

    engine::Handle<engine::SceneObject> steeringBar; ///< fork and handlebar; the wheel steers about its axis
    engine::Handle<engine::SceneObject> fenderModel; ///< springs and steers with the wheel
    bool staticFenderModel = false;                  ///< the fender only steers
    bool rearFenderRotation = false;                 ///< a swing arm, which turns about the point below
    engine::Vector3 rearFenderRotationPosition;      ///< from the wheel's middle

    BikeWheel();
    static void Describe(engine::Fields<BikeWheel>& fields);
    static void DescribeState(engine::StateFields<BikeWheel>& state);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;

    engine::Vector3 SpringAxis() const override { return engine::Vector3::Up(); }
    std::optional<engine::Hit> FindGround() const override;
    bool Grips() const override;
    void Fly() override;
    void CalcWheelMovement() override;

private:
    /// A part of the chassis's model, and its original pose.
    struct Part
    {
        engine::Handle<engine::SceneObject> object;
        engine::Vector3 position;
        engine::Quaternion rotation;

        explicit Part(const engine::Handle<engine::SceneObject>& shown = {});
        void Move(const engine::Vector3& by, const engine::Quaternion& turn) const;
    };

    engine::Handle<engine::SceneObject> chassis;
    Part bar;
    Part fender;
    float modelled = 0; ///< height of the model's wheel above this object
    float trail = 0;    ///< metres from the steering axis forward to the wheel's middle
};
}
