#pragma once

#include "engine/object/Fields.h"

#include <optional>

namespace engine
{
struct Contact;
class SceneObject;
}

namespace Trevalo
{
/// How sensitive a car is.
struct ImpactSettings
{
    float minForce = 5; ///< m/s against the surface; less does no harm
    float multiplier = 0.1f;
    float YforceDamp = 1; ///< fraction of a hit from below or above that is absorbed

    static void Describe(engine::Fields<ImpactSettings>& fields);
};

/// A blow that does damage.
struct Impact
{
    engine::Vector3 velocity; ///< relative to the car, m/s
    engine::Vector3 push;     ///< in the car's axes
    float straightness = 0;   ///< 1 head-on, 0 grazing

    /// Empty if the contact was too soft.
    static std::optional<Impact> Of(const engine::Contact& contact, const engine::SceneObject& car, const ImpactSettings& settings);
};
}
