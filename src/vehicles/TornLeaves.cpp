#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/render/Environment.h"
#include "engine/render/ParticleSystem.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float slowest = 0.5f;  ///< m/s
constexpr float loudest = 6;     ///< m/s
constexpr float bent = 2.2f;     ///< metres of the hedge to each side
constexpr float bending = 0.15f; ///< seconds
constexpr float rising = 0.8f;   ///< seconds, behind the vehicle

/// A hedge bends where its vehicle drives through it, leaves fly and twigs crack.
class TornLeaves : public Component
{
public:
    std::shared_ptr<SurfaceMaterial> hedge; ///< material of the hedges that it reacts to
    Handle<ParticleSystem> leaves;
    Handle<AudioSource> twigs;

    static void Describe(Fields<TornLeaves>& fields) { fields.Add<&TornLeaves::hedge, &TornLeaves::leaves, &TornLeaves::twigs>(); }
    static void DescribeState(StateFields<TornLeaves>& state) { state.Blended<&TornLeaves::place, &TornLeaves::depth>(); }

protected:
    void OnDisable() override { Environment::Current().bentHedge = {}; }
    void OnUpdate() override
    {
        if (!GameStateRecorder::IsTurningBack())
            depth = MoveTowards(depth, isInside ? 1 : 0, GameTime().Delta() / (isInside ? bending : rising));
        else if (depth == 0 && leaves->IsAlive()) // rewound to before the vehicle was in the hedge
        {
            leaves->Stop();
            leaves->Clear();
        }
        Environment::Current().bentHedge = {place.x, place.z, bent, depth};
    }
    void OnPhysicsStep() override { isInside = false; }
    void OnContactStay(const Contact& contact) override
    {
        if (!contact.collider || contact.collider->material != hedge || !contact.Place())
            return;
        isInside = true;
        place = depth == 0 ? *contact.Place() : Lerp(place, *contact.Place(), 0.2f); // follows a vehicle that drives along the hedge
        const float speed = Length(Get<RigidBody>()->Velocity());
        if (speed < slowest)
            return;
        if (!leaves->IsPlaying())
        {
            leaves->Object().SetPosition(*contact.Place());
            leaves->Play();
        }
        if (!twigs->IsPlaying())
        {
            twigs->volume = Clamp01(speed / loudest);
            twigs->pitch = Random().Range(0.85f, 1.15f);
            twigs->Play();
        }
    }

private:
    bool isInside = false;
    Vector3 place;
    float depth = 0; ///< how far the hedge is bent there, from 0 to 1
};

const Registered<TornLeaves> registered;
}
}
