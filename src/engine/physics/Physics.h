#pragma once

#include "Hit.h"
#include "engine/math/Ray.h"
#include "engine/object/System.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <optional>
#include <span>

namespace engine
{
class ContactPairs;
class Solver;
class TriggerPairs;

/// Whether a query sees trigger colliders.
enum class Triggers
{
    Hit,
    Ignore,
};

/// How a sphere cast treats colliders that the sphere already touches at its start.
enum class AtStart
{
    Report, ///< at distance 0, with the point of contact
    LeaveOut,
};

/// The world's rigid bodies and colliders. Its queries see every change of a pose, size or scale at once, skip back faces,
/// and don't see a collider that a ray starts in.
class Physics : public System
{
public:
    Physics();
    ~Physics() override;

    const Vector3& Gravity() const { return gravity; }

    /// The nearest hit within `longest` metres, which may be infinite. Raycast ignores the body `except`.
    std::optional<Hit> Raycast(const Ray& ray, float longest, LayerMask layers, Triggers triggers,
                               const Handle<RigidBody>& except = {}) const;
    std::optional<Hit> SphereCast(const Ray& ray, float radius, float longest, LayerMask layers, Triggers triggers,
                                  AtStart atStart = AtStart::LeaveOut) const;
    /// Fills `hits` with one hit per collider, in no fixed order, and returns their number.
    int SphereCastAll(const Ray& ray, float radius, float longest, LayerMask layers, Triggers triggers, std::span<Hit> hits,
                      AtStart atStart = AtStart::Report) const;

    void OnStepsBegin() override;
    void OnStep() override;
    void OnStepsEnd() override;

    Solver& GetSolver() const { return *solver; } ///< for the physics components

private:
    Vector3 gravity{0, -9.81f, 0};
    std::unique_ptr<Solver> solver;
    std::unique_ptr<ContactPairs> contacts;
    std::unique_ptr<TriggerPairs> triggers;
};
}
