// A wheel's construction and appearance: model, smoke and marks.
#include "Axles.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "Wheel.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "vehicles/Skidmarks.h"

#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
// CalcSkidmarks uses it as the least depth of a mark on grass or sand.
constexpr float trackDepth = 0.3f; ///< darkness of a track on soft ground, as a fraction of a full skid mark

/// Half its greatest length, however it is turned.
float RadiusOf(const Renderer& renderer)
{
    const std::shared_ptr<Mesh> mesh = renderer.DrawnMesh();
    if (!mesh)
        return 0;
    // Extents are half sizes, and the absolute values keep a mirrored, negative scale from hiding
    // the longest side: extents (0.1, 0.33, 0.33) at scale 1 give 0.33.
    const Vector3 half = Scale(mesh->LocalBounds().extents, renderer.Object().Scale());
    return std::max({std::abs(half.x), std::abs(half.y), std::abs(half.z)});
}
}

// The order matters: TakeModel makes sure that there is a model to measure, the measured radius
// feeds rim, mass and inertia, and InitWheel computes the tyre's stiffness from all of these.
// Without a CarDynamics above, nothing is set.
void Wheel::SetUp()
{
    cardynamics = FindAbove<CarDynamics>();
    if (!cardynamics)
        return;
    SceneObject& car = cardynamics->Object();
    drivetrain = car.Get<Drivetrain>();
    axles = car.Get<Axles>();
    body = FindAbove<RigidBody>();
    // Turns world lengths into local ones for CalcWheelMovement. With a car scale of 1 and a wheel
    // scale of 0.5 it is 2, so 0.1 of travel moves the model by 0.2 local units.
    localScale = 1 / (car.LocalScale().y * Object().LocalScale().y);
    const Layers& layers = Layers::Current();
    layerMask = allLayers & ~(1u << car.Layer() | 1u << Object().Layer() | layers.Mask({"Crossroad"}));
    noSkidMarksLayer = layers.Index("NoSkidMarks");

    TakeModel();
    // A hidden model is measured, too. A result of 0 means that there was no mesh, and the
    // configured radius stays.
    if (const Handle<Renderer> shown = model->FindBelow<Renderer>(Including::Inactive))
        if (const float measured = RadiusOf(*shown); measured > 0)
            radius = measured;
    rimRadius = 0.6f * radius;
    radiusLoaded = radius;
    // The spring starts at full length, which is a compression of 0.
    springLength = suspensionTravel;
    mass = std::max(mass, 50 * CarDynamics::invFixedTimeStepScalar);
    // At least the inertia of a solid disc: a mass of 20 with radius 0.3 gives 0.9. A larger
    // configured value stays.
    rotationalInertia = std::max(rotationalInertia, mass * radius * radius / 2);
    m_gripMaterial = gripMaterial;
    if (cardynamics->skidmarks)
        SetSkidmarks(cardynamics->skidmarks);
    InitWheel();
}

void Wheel::TakeModel()
{
    if (!model)
    {
        model = World::Current().NewObject("temp_model", &Object());
        Log().Warning("KeltoCar: wheel model in " + NameOf(wheelPos) + " is missing. Using empty object (" + cardynamics->Object().Name() +
                      ")");
    }
    // Goes through pointers to the members, so that the holder can replace the model in them. A
    // missing caliper and a model already directly below the wheel are left alone.
    for (Handle<SceneObject>* shown : {&model, &caliperModel})
        if (*shown && (*shown)->Parent() != &Object())
        {
            // The model keeps its rotation, below a new holder that turns and springs.
            const Handle<SceneObject> holder = World::Current().NewObject((*shown)->Name(), &Object());
            // The rotation relative to the car becomes the model's own below the holder.
            // CalcWheelMovement overwrites the holder's angles and would otherwise wipe it out.
            const Quaternion turn = Inverse(cardynamics->Object().Rotation()) * (*shown)->Rotation();
            (*shown)->SetParent(holder);
            holder->SetLayerBelow(Object().Layer()); // not a part of the body
            (*shown)->SetLocalPosition({});
            (*shown)->SetLocalRotation(turn);
            *shown = holder;
        }
}

void Wheel::InitWheel()
{
    upright = Quaternion::AngleAxis(-camber, Vector3::Forward()) * Vector3::Up();
    SetTireStiffness();
    const Vector3 angles = Object().LocalEulerAngles();
    Object().SetLocalEulerAngles({angles.x, angles.y, camber});
}

void Wheel::SetSkidmarks(Handle<Skidmarks> skids)
{
    skidmarks = skids;
    skidSmoke = skids ? skids->FindBelow<ParticleSystem>() : nullptr;
}

void Wheel::SetSkidmarks(SceneObject& skids) { SetSkidmarks(skids.FindBelow<Skidmarks>()); }

// A time step of 0 emits no smoke, but the model is still placed by its current compression and
// steering.
void Wheel::OnUpdate()
{
    if (axlesNumber == 0)
        return;
    if (skidSmoke && GameTime().Delta() != 0)
        CalcSkidSmoke();
    CalcWheelMovement(); // also during a rewind
}

void Wheel::CalcWheelMovement()
{
    if (!model)
        return;
    // The remainder keeps the angle within one turn, so it doesn't grow and lose precision: 6 rad
    // plus 50 rad/s for 0.02 s is 7, stored as about 0.72.
    rotation = std::fmod(rotation + angularVelocity * GameTime().Delta(), 2 * std::numbers::pi_v<float>);
    // Fully compressed is 0, fully extended is the whole travel below it: with a travel of 0.2 and
    // a compression of 0.05, the model hangs 0.15 down before scaling.
    const Vector3 place{0, (compression - suspensionTravel) * localScale, 0};
    const float steered = maxSteeringAngle * steering;
    model->SetLocalPosition(place);
    model->SetLocalEulerAngles({rotation * degreesPerRadian, steered, 0});
    // The caliper springs and steers with the wheel but doesn't roll.
    if (caliperModel)
    {
        caliperModel->SetLocalPosition(place);
        caliperModel->SetLocalEulerAngles({0, steered, 0});
    }
}

void Wheel::CalcSkidSmoke()
{
    if (slipVeloSmoke <= slipVeloThreshold || !isSkidSmoke)
        return;
    const float amount = (slipVeloSmoke - slipVeloThreshold) / fullMarkVelo;
    RandomSource& random = Random();
    const ParticleSystem& smoke = *skidSmoke;
    ParticleSystem::Particle particle;
    particle.position = hitDown.point + Vector3{random.Range(-0.1f, 0.1f), random.Range(-0.1f, 0.1f), random.Range(-0.1f, 0.1f)};
    particle.velocity = rotationNow * smoke.localVelocity + smoke.worldVelocity + wheelVelo * 0.05f;
    // The factor stays at 0.5 up to an amount of 5, is 0.8 at 8 and reaches 1 at 10.
    particle.size = random.Range(smoke.minSize, smoke.maxSize) * std::clamp(amount * 0.1f, 0.5f, 1.0f);
    particle.lifetime = random.Range(smoke.minLifetime, smoke.maxLifetime);
    skidSmoke->Emit(particle);
}

void Wheel::CalcSkidmarks()
{
    const bool isSoft =
        surfaceType == SurfaceType::grass || surfaceType == SurfaceType::sand; // there a wheel that rolls leaves a track, too
    if (!isSkidMark || (slipVelo <= slipVeloThreshold && !isSoft))
    {
        // Ends the chain of marks: the next one is added without a predecessor and isn't joined to
        // a place where the wheel didn't mark.
        lastSkid = -1;
        return;
    }
    skidmarks->markWidth = width;
    const float sliding = (slipVelo - slipVeloThreshold) / fullMarkVelo;
    // On soft ground a wheel below the slip threshold has a sliding of 0 or less, so the track's
    // depth takes over. On other ground sliding is above 0 here.
    lastSkid = skidmarks->AddSkidMark(hitDown.point, hitDown.normal, isSoft ? std::max(sliding, trackDepth) : sliding, lastSkid);
}
}
