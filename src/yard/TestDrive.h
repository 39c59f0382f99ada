#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class CarDynamics;
}

namespace Yard
{
/// Lets the player drive the cars of the yard, beginning with the first one. Tab switches to the next. Its camera follows the car.
class TestDrive : public engine::Component
{
public:
    std::vector<engine::Handle<Trevalo::CarDynamics>> cars;
    float distance = 7.5f; ///< metres behind a car 6 m long; more for longer ones
    float height = 2.6f;

    static void Describe(engine::Fields<TestDrive>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void Enter(std::size_t next);
    static void Park(Trevalo::CarDynamics& car);

    std::size_t current = 0;
    float yaw = 0;
    float yawSpeed = 0;
    float size = 1; ///< of the current car, relative to one 6 m long
};
}
