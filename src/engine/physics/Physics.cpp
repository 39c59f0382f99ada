/*
 * Answers ray and sphere queries and runs the physics steps. A query settles the solver first, so
 * that it sees pending changes, then walks the colliders with a visitor that tests each in its own
 * space and says how far the search still has to go. A step settles, simulates, and reports
 * contacts, ended rests and triggers in that order. Around the steps, objects switch between
 * simulated and interpolated poses.
 */
#include "Physics.h"

#include "Collider.h"
#include "RigidBody.h"
#include "engine/object/World.h"
#include "engine/physics/bullet/Body.h"
#include "engine/physics/bullet/ContactPairs.h"
#include "engine/physics/bullet/Fixture.h"
#include "engine/physics/bullet/Resting.h"
#include "engine/physics/bullet/Solver.h"
#include "engine/physics/bullet/TriggerPairs.h"
#include "engine/scene/Layers.h"

namespace engine
{
namespace
{
bool Sees(const Fixture& fixture, LayerMask layers, Triggers triggers)
{
    return Has(layers, fixture.Layer()) && (triggers == Triggers::Hit || !fixture.IsTrigger());
}

Hit MakeHit(const Fixture& fixture, const SurfaceHit& surface)
{
    Hit hit{fixture.pose.Point(surface.point), fixture.pose.rotation * surface.normal, surface.distance, &fixture.collider};
    if (fixture.body)
        hit.body = &fixture.body->owner;
    hit.object = fixture.body ? &fixture.body->owner.Object() : &fixture.collider.Object();
    return hit;
}

// A pose has no scale, so distances measured in local space hold in the world and can be compared
// between fixtures.
Ray ToLocal(const Ray& ray, const Pose& pose) { return {pose.ToLocal(ray.origin), Inverse(pose.rotation) * ray.direction}; }

template <class Visit>
void AlongRay(const Solver& solver, const Ray& ray, float radius, float longest, Triggers triggers, Visit& visit)
{
    // Each search is bounded by the result of the one before: if this one returns 5 of 100 metres,
    // scenery is searched no further than 5.
    longest = solver.moving.AlongRay(ray, radius, longest, visit);
    longest = solver.scenery.AlongRay(ray, radius, longest, visit);
    if (triggers == Triggers::Hit)
        solver.zones.AlongRay(ray, radius, longest, visit);
}
}

// The solver is given gravity, which is declared before it and so is already initialized here.
Physics::Physics()
    : solver(std::make_unique<Solver>(World::Current().Get<Layers>(), gravity)), contacts(std::make_unique<ContactPairs>()),
      triggers(std::make_unique<TriggerPairs>())
{
}
Physics::~Physics() = default;

std::optional<Hit> Physics::Raycast(const Ray& ray, float longest, LayerMask layers, Triggers triggers,
                                    const Handle<RigidBody>& except) const
{
    solver->Settle();
    // Null when no body is excepted; scenery has no body and so can't be excepted.
    const RigidBody* left = except.Get();
    SurfaceHit nearest;
    const Fixture* found = nullptr;
    const auto visit = [&](const Fixture& fixture, float most) {
        SurfaceHit surface{most};
        if (!Sees(fixture, layers, triggers) || (left && fixture.body && &fixture.body->owner == left) ||
            !fixture.shape->Raycast(ToLocal(ray, fixture.pose), surface))
            return most;
        // Returning the new distance narrows the search, so a later find replaces this one only
        // within that distance.
        nearest = surface;
        found = &fixture;
        return surface.distance;
    };
    AlongRay(*solver, ray, 0, longest, triggers, visit);
    return found ? std::optional(MakeHit(*found, nearest)) : std::nullopt;
}

std::optional<Hit> Physics::SphereCast(const Ray& ray, float radius, float longest, LayerMask layers, Triggers triggers,
                                       AtStart atStart) const
{
    solver->Settle();
    SurfaceHit nearest;
    const Fixture* found = nullptr;
    const auto visit = [&](const Fixture& fixture, float most) {
        SurfaceHit surface{most};
        // Also turns down a collider touched at the start if those are left out, without narrowing
        // the search, so one further away can still be found.
        if (!Sees(fixture, layers, triggers) || !fixture.shape->Sweep(ToLocal(ray, fixture.pose), radius, surface) ||
            (surface.fromStart && atStart == AtStart::LeaveOut))
            return most;
        nearest = surface;
        found = &fixture;
        return surface.distance;
    };
    AlongRay(*solver, ray, radius, longest, triggers, visit);
    return found ? std::optional(MakeHit(*found, nearest)) : std::nullopt;
}

int Physics::SphereCastAll(const Ray& ray, float radius, float longest, LayerMask layers, Triggers triggers, std::span<Hit> hits,
                           AtStart atStart) const
{
    solver->Settle();
    std::size_t count = 0;
    const auto visit = [&](const Fixture& fixture, float most) {
        SurfaceHit surface{most};
        // Once `hits` is full, further colliders are dropped, even if they are nearer than those
        // already in it.
        if (count < hits.size() && Sees(fixture, layers, triggers) && fixture.shape->Sweep(ToLocal(ray, fixture.pose), radius, surface) &&
            !(surface.fromStart && atStart == AtStart::LeaveOut))
            hits[count++] = MakeHit(fixture, surface);
        // The limit stays as it was, because a hit must not hide the colliders behind it.
        return most;
    };
    AlongRay(*solver, ray, radius, longest, triggers, visit);
    return int(count);
}

void Physics::OnStepsBegin()
{
    solver->Settle();
    const GameClock& clock = GameTime();
    // Without a whole step to run, or with time stopped, objects keep their interpolated poses.
    if (clock.Scale() != 0 && clock.StepFraction() >= 1)
        solver->ShowTrue();
}

void Physics::OnStep()
{
    solver->Settle();
    solver->Step(GameClock::Step());
    contacts->Step(*solver);
    // The list is taken out first, so handlers can cause new entries without disturbing the loop.
    // A handle may have become empty through an earlier handler.
    for (const Handle<RigidBody>& body : std::exchange(solver->resting->ended, {}))
        if (body)
            body->RestEnded.Raise();
    // Handlers may have moved objects, and the triggers must see them where they are now.
    solver->Settle();
    triggers->Step(*solver);
}

void Physics::OnStepsEnd()
{
    solver->Settle();
    // With a fraction of 0.25, objects are shown a quarter of the way between the last two steps.
    solver->ShowBetween(std::clamp(GameTime().StepFraction(), 0.0f, 1.0f));
}
}
