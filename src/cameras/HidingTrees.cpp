#include "engine/math/Approach.h"
#include "engine/math/Vector2.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float crownHeight = 4.6f;
constexpr float crownWidth = 2.6f;  ///< metres from the trunk
constexpr float hidingWidth = 3.6f; ///< metres from the line of sight, where a tree's crown still covers a part of the vehicle
constexpr float fadeTime = 0.2f;

/// Takes away the tree that stands between the player's vehicle and the camera.
class HidingTrees : public Component
{
public:
    std::vector<Vector3> places;

    static void Describe(Fields<HidingTrees>& fields) { fields.Add<&HidingTrees::places>(); }

protected:
    void OnDisable() override { Environment::Current().hidingTree = {}; }
    void OnLateUpdate() override
    {
        Vector4& gone = Environment::Current().hidingTree;
        const Vector3* hiding = Hiding();
        const bool isSame = hiding && hiding->x == gone.x && hiding->z == gone.y;
        if (hiding && gone.w == 0)
            gone = {hiding->x, hiding->z, crownHeight, 0};
        gone.w = MoveTowards(gone.w, isSame ? 1 : 0, GameTime().RealDelta() / fadeTime);
    }

private:
    /// The nearest one to the vehicle.
    const Vector3* Hiding() const
    {
        const Handle<Camera> camera = Camera::Main();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (!camera || !vehicle)
            return nullptr;
        const Vector3 from = vehicle->Position(), way = camera->Position() - from;
        const Vector2 flat{way.x, way.z};
        const float length = Length(flat);
        const Vector3* nearest = nullptr;
        float least = length + crownWidth;
        for (const Vector3& place : places)
        {
            const Vector2 there{place.x - from.x, place.z - from.z};
            const float along = Dot(there, flat) / std::max(length, 0.1f);
            const float aside = std::abs(there.x * flat.y - there.y * flat.x) / std::max(length, 0.1f);
            if (along > crownWidth && along < least && aside < hidingWidth)
            {
                least = along;
                nearest = &place;
            }
        }
        return nearest;
    }
};

const Registered<HidingTrees> registered;
}
}
