/*
 * Moves a character by sweeping a sphere along the way and, at each obstacle, turning the
 * remaining way along its surface.
 */
#include "CharacterMover.h"

#include "Physics.h"
#include "engine/object/World.h"

namespace engine
{
namespace
{
const Registered<CharacterMover> registered;
constexpr float skin = 0.02f; ///< gap kept to obstacles, in metres
constexpr int mostSlides = 3;
}

void CharacterMover::Describe(Fields<CharacterMover>& fields)
{
    fields.Add<&CharacterMover::radius, &CharacterMover::height, &CharacterMover::obstacles>();
}

bool CharacterMover::Move(const Vector3& way)
{
    const Physics& physics = World::Current().Get<Physics>();
    const Vector3 up = Vector3::Up() * height;
    Vector3 here = Position(), left = way;
    bool touched = false;
    for (int i = 0; i < mostSlides && Length(left) > 1e-4f; ++i)
    {
        const Vector3 direction = Normalized(left);
        // Looks further by the skin, so the gap is also kept to obstacles just beyond the end.
        const auto hit = physics.SphereCast({here + up, direction}, radius, Length(left) + skin, obstacles, Triggers::Ignore);
        if (!hit)
        {
            here += left;
            break;
        }
        touched = true;
        // Already within the skin, at 0.01 say, this is 0 instead of a step back.
        const float free = std::max(hit->distance - skin, 0.0f);
        here += direction * free;
        // Removes the part that points into the surface.
        left = ProjectOnPlane(left - direction * free, hit->normal);
        if (Dot(left, way) <= 0) // stuck in a corner
            break;
    }
    Object().SetPosition(here);
    return touched;
}
}
