#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/ControllerFollower.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class Material;
}

namespace Trevalo
{
/// Lights the rear lamps while the driver brakes, even while the game is paused.
class BrakeLights : public engine::Component, public ControllerFollower
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    std::shared_ptr<engine::Material> brakeLights;
    float startValue = 0.01f; ///< brightness without braking
    std::string shaderIntensityParam = "_Intensity";

    static void Describe(engine::Fields<BrakeLights>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float intensityValue = 0;
};
}
