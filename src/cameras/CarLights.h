#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class AudioSource;
class LensFlare;
class Material;
}

namespace Trevalo
{
class WheeledVehicle;

/// The indicators, and the glow of the front lamps. Glows fade as the camera goes away.
class CarLights : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;
    using Flares = std::vector<engine::Handle<engine::LensFlare>>;

    std::shared_ptr<engine::Material> materialLeft; ///< of the indicators' glass
    std::shared_ptr<engine::Material> materialRight;
    Flares leftFlares;
    Flares rightFlares;
    Flares frontFlares;
    engine::Handle<engine::AudioSource> relay; ///< clicks once for each blink; may be absent

    static void Describe(engine::Fields<CarLights>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Side
    {
        std::shared_ptr<engine::Material>& material;
        Flares& flares;
        float maxFlareIntensity = 0;
        bool on = false; ///< state when this blink began
    };
    void Blink(Side& side, float nearness) const;

    engine::Handle<WheeledVehicle> car;
    Side left{materialLeft, leftFlares};
    Side right{materialRight, rightFlares};
    float maxFrontFlareIntensity = 0;
    float time = 0;       ///< brightness of the blink: 0 dark, 1 bright
    float timeOffset = 0; ///< seconds that it still rests there
    float timeDir = 1;
    float targetFrontMod = 0;
    float targetFrontVelo = 0;
};
}
