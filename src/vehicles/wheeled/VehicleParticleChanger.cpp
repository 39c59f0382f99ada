/*
 * Matches a wheel's particles and skidmarks to the ground it rolls on. Each update looks up the
 * ground only when its material changes or the wheel enters or leaves water, then scales the
 * emission rate with the speed of the tread. That overwrites the particle system's rate, so
 * SetParticle keeps the original in ownRate and puts it back when it switches.
 */
#include "VehicleParticleChanger.h"

#include "Wheel.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/render/ParticleSystem.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/Skidmarks.h"
#include "vehicles/boats/WaterSurface.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleParticleChanger> registered;
}

void Describe(Names<GroundType>& names)
{
    using enum GroundType;
    names.Add<None, Asphalt, Sand, Gravel, Grass, Water>();
}

void GroundTypeMaterial::Describe(Fields<GroundTypeMaterial>& fields)
{
    fields.Add<&GroundTypeMaterial::groundTye, &GroundTypeMaterial::materials>();
}

void GroundTypeParticle::Describe(Fields<GroundTypeParticle>& fields)
{
    fields.Add<&GroundTypeParticle::groundType, &GroundTypeParticle::skidmark, &GroundTypeParticle::particle>();
}

void VehicleParticleChanger::Describe(Fields<VehicleParticleChanger>& fields)
{
    fields.Add<&VehicleParticleChanger::groundTypeMaterials, &VehicleParticleChanger::useParticles, &VehicleParticleChanger::fullSpeed>();
}

void VehicleParticleChanger::OnStart()
{
    wheel = Get<Wheel>();
    sea = WaterSurface::Instance();
}

void VehicleParticleChanger::OnUpdate()
{
    const bool rolls = wheel->onGroundDown && wheel->hitDown.collider, wades = rolls && sea && wheel->hitDown.point.y < sea->Level();
    // Wading is compared too, because the bottom can have the same material as the shore. In the
    // air both values stay, so landing on the same ground changes nothing.
    if (rolls && (wheel->hitDown.collider->material != lastMaterial || wades != isWading))
    {
        lastMaterial = wheel->hitDown.collider->material;
        isWading = wades;
        if (wades)
            SetParticle(GroundType::Water);
        else
            for (const GroundTypeMaterial& ground : groundTypeMaterials)
                if (std::ranges::find(ground.materials, lastMaterial) != ground.materials.end())
                    SetParticle(ground.groundTye);
    }
    if (!lastUsedParticle || !lastUsedParticle->particle)
        return;
    ParticleSystem& dust = *lastUsedParticle->particle;
    // With an own rate of 40 and a fullSpeed of 15, a tread speed of 7.5 m/s gives 20, and
    // anything from 15 m/s gives 40.
    dust.rate =
        wheel->onGroundDown && !GameStateRecorder::IsTurningBack() ? ownRate * Clamp01(std::abs(wheel->wheelTireVelo) / fullSpeed) : 0;
}

void VehicleParticleChanger::SetParticle(GroundType ground)
{
    const auto next = std::ranges::find(useParticles, ground, &GroundTypeParticle::groundType);
    if (next == useParticles.end() || &*next == lastUsedParticle)
        return;
    if (lastUsedParticle && lastUsedParticle->particle)
    {
        // Must come before the next rate is read: if both entries share a particle system, its
        // reduced rate would otherwise be taken for its own.
        lastUsedParticle->particle->rate = ownRate;
        lastUsedParticle->particle->Stop();
    }
    // Points into useParticles, so that list must not grow or shrink from here on.
    lastUsedParticle = &*next;
    if (next->skidmark)
        wheel->SetSkidmarks(next->skidmark);
    if (next->particle)
    {
        ownRate = next->particle->rate;
        next->particle->Play();
    }
}
}
