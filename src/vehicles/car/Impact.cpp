/*
 * Decides whether a contact is hard enough to do damage, and converts it into a push in the car's
 * axes.
 */
#include "Impact.h"

#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
void ImpactSettings::Describe(Fields<ImpactSettings>& fields)
{
    fields.Add<&ImpactSettings::minForce, &ImpactSettings::multiplier, &ImpactSettings::YforceDamp>();
}

std::optional<Impact> Impact::Of(const Contact& contact, const SceneObject& car, const ImpactSettings& settings)
{
    if (contact.pointCount == 0 || (contact.collider && contact.collider->GivesWay()))
        return {};
    const Vector3& normal = contact.points[0].normal;
    // With YforceDamp at 1, a hit along the car's up axis loses all its velocity, and one square
    // to it loses none.
    const Vector3 velocity = contact.relativeVelocity * (1 - std::abs(Dot(car.Up(), normal)) * settings.YforceDamp);
    const float straightness = std::abs(Dot(normal, Normalized(velocity)));
    // Compares only the speed into the surface: 10 m/s at a straightness of 0.4 counts as 4, too
    // soft for a minForce of 5.
    if (Length(velocity) * straightness < settings.minForce)
        return {};
    return Impact{velocity, car.DirectionToLocal(velocity) * (settings.multiplier * 0.1f), straightness};
}
}
