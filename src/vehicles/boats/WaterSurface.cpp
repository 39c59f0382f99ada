/*
 * Provides the water level and the sideways sway for floating bodies, and shares sea level and
 * swell with the rest of the game through the Environment. Carry hands the water's state to
 * FloatingBox::Step and applies the forces that come back. SwellHeight and SandHeight read the
 * Environment and the physics, so they need no WaterSurface.
 */
#include "WaterSurface.h"

#include "Boat.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Environment.h"
#include "engine/scene/Layers.h"
#include "mission/performance/DevicePerformance.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterSurface> registered;
}

void WaterSurface::Describe(Fields<WaterSurface>& fields)
{
    fields.Add<&WaterSurface::waveFreq1, &WaterSurface::waveXMotion1, &WaterSurface::waveYMotion1, &WaterSurface::waveFreq2,
               &WaterSurface::waveXMotion2, &WaterSurface::waveYMotion2, &WaterSurface::waveFreq3, &WaterSurface::waveXMotion3,
               &WaterSurface::waveYMotion3, &WaterSurface::swell, &WaterSurface::waterDragFactor>();
}

Handle<WaterSurface> WaterSurface::Instance() { return World::Current().Find<WaterSurface>(); }

void WaterSurface::OnStart()
{
    Environment::Current().swell = swell;
    UpdateQuality();
    On(Performance::DevicePerformance::Instance().PerformanceClassChanged, &WaterSurface::UpdateQuality);
}

// False as well while the player has no vehicle, since the cast of a null pointer gives null.
void WaterSurface::OnUpdate() { Environment::Current().marksFloat = dynamic_cast<Boat*>(PlayersVehicle().Get()); }

void WaterSurface::OnDestroy()
{
    // The Environment is shared, so these go back to neutral values; otherwise a scenery without
    // water would inherit them.
    Environment::Current().marksFloat = false;
    Environment::Current().seaLevel = 0;
    Environment::Current().swell = 1;
}

// As a trigger, the collider stops nobody, yet its bounds still give Level its height.
void WaterSurface::UpdateQuality() { Get<Collider>()->SetTrigger(true); }

float WaterSurface::Level() const
{
    const Bounds bounds = Get<Collider>()->WorldBounds();
    return bounds.Max().y;
}

void WaterSurface::Rise(float metres)
{
    // Moves only by the difference from the last call, so `metres` is absolute: Rise(1) and then
    // Rise(1.5) lifts the water by another 0.5.
    Object().SetPosition(Position() + Vector3::Up() * (metres - risen));
    risen = Environment::Current().seaLevel = metres;
}

Vector3 WaterSurface::Sway(float time) const
{
    // A frequency of 0, the default of the first wave, gives a sine of 0 and so switches that wave
    // off.
    const float first = std::sin(waveFreq1 * time), second = std::sin(waveFreq2 * time), third = std::sin(waveFreq3 * time);
    return {waveXMotion1 * first + waveXMotion2 * second + waveXMotion3 * third, 0,
            waveYMotion1 * first + waveYMotion2 * second + waveYMotion3 * third};
}

// Meant for one call per body and physics step, as each call adds the forces again.
void WaterSurface::Carry(FloatingBox& box, RigidBody& body) const
{
    const FloatingPose pose{body.Position(), body.Rotation(), body.Velocity(), body.Mass()};
    const WaterForces forces = box.Step(
        pose, {Level(), Sway(GameTime().Now()), float(waterDragFactor), World::Current().Get<Physics>().Gravity()}, GameTime().Delta());
    body.AddForceAt(forces.lift.force, forces.lift.at);
    body.AddForceAt(forces.drag.force, forces.drag.at);
    body.AddForce(forces.central);
}

float SwellHeight(float x, float z, float time) // as in content/shaders/swell.glsl
{
    // Rougher water grows with z: at swell 4 the waves are 1.6 times as high up to z = 14, and 4
    // times from z = 70 on. At swell 1 the factor is 1 everywhere.
    const float storm = 1 + (Environment::Current().swell - 1) * std::clamp(z / 70, 0.2f, 1.0f);
    // Higher waves are also longer, by the root: twice as long at swell 4. The swell has to be
    // above 0, because x and z are divided by this.
    const float wide = std::sqrt(Environment::Current().swell);
    x /= wide;
    z /= wide;
    return storm * (0.055f * std::sin(0.38f * x + 0.22f * z + 1.3f * time) + 0.04f * std::sin(-0.31f * x + 0.56f * z + 1.6f * time) +
                    0.02f * std::sin(0.83f * x - 0.52f * z + 2.1f * time));
}

float SandHeight(const Vector3& place)
{
    constexpr float highest = 3;
    // The ray starts 3 m above the sea and ends at its surface, so sand under water isn't found
    // and counts as 0. A hit after 2 m means a bank 1 m high.
    const Ray down{{place.x, Environment::Current().seaLevel + highest, place.z}, -Vector3::Up()};
    const LayerMask sand = Layers::Current().Mask({"SandBank"});
    const std::optional<Hit> hit = World::Current().Get<Physics>().Raycast(down, highest, sand, Triggers::Ignore);
    return hit ? highest - hit->distance : 0;
}
}
