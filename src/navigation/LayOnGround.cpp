#include "LayOnGround.h"

#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/Boat.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
void LayOnGround(SceneObject& mark, const Vector3& size)
{
    if (PlayersVehicle()->Get<Boat>())
        return;
    constexpr float above = 1.5f, below = 0.5f; ///< metres
    constexpr float over = 0.05f;               ///< above things on the ground, which would shine through
    constexpr float kerb = 0.2f;                ///< metres; a lower rise is a kerb under a part of the marker, not a slope
    const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
    const auto rise = [&](const Vector3& part) {
        const Ray down{mark.Position() + mark.Rotation() * Scale(part, size) + Vector3::Up() * above, -Vector3::Up()};
        const std::optional<Hit> hit = World::Current().Get<Physics>().Raycast(down, above + below, ground, Triggers::Ignore);
        return hit ? above + over - hit->distance : 0;
    };
    const auto slope = [&](const Vector3& half) {
        const float up = rise(half) - rise(-half);
        return std::abs(up) > kerb ? up : 0;
    };
    const float ahead = slope({0, 0, 0.5f}), aside = slope({0.5f, 0, 0});
    mark.SetPosition(mark.Position() + Vector3::Up() * rise({}));
    mark.SetRotation(mark.Rotation() * Quaternion::Look({0, ahead, size.z}, {-aside, size.x, 0}));
}
}
