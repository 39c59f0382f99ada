#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace engine
{
class ParticleSystem;
struct SurfaceMaterial;
}

namespace Trevalo
{
class Skidmarks;
class WaterSurface;
class Wheel;

enum class GroundType
{
    None = 0,
    Asphalt = 1,
    Sand = 2,
    Gravel = 3,
    Grass = 4,
    Water = 5,
};
void Describe(engine::Names<GroundType>& names);

struct GroundTypeMaterial
{
    GroundType groundTye = GroundType::None;
    std::vector<std::shared_ptr<engine::SurfaceMaterial>> materials;
    static void Describe(engine::Fields<GroundTypeMaterial>& fields);
};

/// What a wheel throws up and leaves behind on a kind of ground.
struct GroundTypeParticle
{
    GroundType groundType = GroundType::None;
    engine::Handle<Skidmarks> skidmark;              ///< if empty, the previous ones stay
    engine::Handle<engine::ParticleSystem> particle; ///< may be absent
    static void Describe(engine::Fields<GroundTypeParticle>& fields);
};

/// Placed beside a wheel: emits the dust or spray of the ground below it, more at higher speeds.
class VehicleParticleChanger : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    std::vector<GroundTypeMaterial> groundTypeMaterials; ///< ground that isn't listed counts as what came before
    std::vector<GroundTypeParticle> useParticles;
    float fullSpeed = 15; ///< m/s at which the particles reach their own rate

    static void Describe(engine::Fields<VehicleParticleChanger>& fields);

    void SetParticle(GroundType ground);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Handle<Wheel> wheel;
    engine::Handle<WaterSurface> sea;
    const GroundTypeParticle* lastUsedParticle = nullptr;
    std::shared_ptr<engine::SurfaceMaterial> lastMaterial;
    bool isWading = false;
    float ownRate = 0; ///< emission rate of the current particles
};
}
