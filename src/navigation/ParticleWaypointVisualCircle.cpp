/*
 * Shows a waypoint as one of two particle systems, picked by the colour that callers set. SetColor
 * passes green or yellow on to SetReached, which swaps the systems. OnCreate starts with the first
 * one, and so does Show whenever a hidden ring appears again.
 */
#include "ParticleWaypointVisualCircle.h"

#include "engine/math/Approach.h"
#include "engine/render/ParticleSystem.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ParticleWaypointVisualCircle> registered;
constexpr Color green{0, 1, 0, 1};
constexpr Color yellow{1, 0.92156863f, 0.015686275f, 1};
}

void ParticleWaypointVisualCircle::Describe(Fields<ParticleWaypointVisualCircle>& fields)
{
    fields.Add<&ParticleWaypointVisualCircle::particles, &ParticleWaypointVisualCircle::defaultColor,
               &ParticleWaypointVisualCircle::allowColorChanges>();
}

void ParticleWaypointVisualCircle::OnCreate()
{
    Object().SetLocalScale(Vector3::One());
    SetReached(false);
}

void ParticleWaypointVisualCircle::SetReached(bool reached)
{
    // The first system is only told to stop emitting, while the second is switched as a whole
    // object. Both indices are read unchecked, so the list needs two entries before OnCreate runs.
    particles[0]->emits = !reached;
    particles[1]->Object().SetActive(reached);
}

void ParticleWaypointVisualCircle::SetVisibility(float value) { visibility = Clamp01(value); }

void ParticleWaypointVisualCircle::SetColor(const engine::Color& value)
{
    color = value;
    // Other colours are kept for Color() but leave the rings as they are.
    if (allowColorChanges && (Near(value, green) || Near(value, yellow)))
        SetReached(Near(value, green));
}

void ParticleWaypointVisualCircle::Show(bool shown)
{
    // A second Show(true) while the ring is visible must not turn a green one back to yellow.
    if (shown && !IsShown())
        SetReached(false);
    WaypointVisual::Show(shown);
}

void ParticleWaypointVisualCircle::SetRingWidth(float metres)
{
    // Equal limits leave no spread of sizes.
    for (const Handle<ParticleSystem>& each : particles)
        each->minSize = each->maxSize = metres;
}
}
