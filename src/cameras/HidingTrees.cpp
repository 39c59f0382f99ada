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
constexpr float stump = 1.6f;       ///< metres of the trunk that stay visible, so that the player doesn't back into it
constexpr float bed = 0.15f;        ///< metres of the trunk that stay when the vehicle drives on
constexpr float drivingOn = 2;      ///< m/s
constexpr float crownWidth = 2.6f;  ///< metres from the trunk
constexpr float touching = 1;       ///< metres from the middle of the smallest vehicle to a trunk behind it
constexpr float hidingWidth = 3.6f; ///< metres from the line of sight, where a tree's crown still covers a part of the vehicle
constexpr float aroundEye = 4.5f;   ///< metres from the camera where a tree fills the picture
constexpr float fadeTime = 0.2f;

/// Hides the crown of the tree between the player's vehicle and the camera, and trees close to the camera.
class HidingTrees : public Component
{
public:
    std::vector<Vector3> places;

    static void Describe(Fields<HidingTrees>& fields) { fields.Add<&HidingTrees::places>(); }

protected:
    void OnDisable() override { Environment::Current().hidingTree = Environment::Current().treesAtEye = {}; }
    void OnLateUpdate() override
    {
        Fade(Environment::Current().hidingTree, Hiding());
        const Handle<Camera> camera = Camera::Main();
        const Vector3 eye = camera ? camera->Position() : Vector3();
        const auto isAtEye = [&](const Vector3& place) { return Length(Vector2{place.x - eye.x, place.z - eye.z}) < aroundEye; };
        const float wanted = camera && std::ranges::any_of(places, isAtEye) ? 1 : 0;
        Vector4& atEye = Environment::Current().treesAtEye;
        atEye = {eye.x, eye.z, 0, MoveTowards(atEye.w, wanted, GameTime().RealDelta() / fadeTime)};
    }

private:
    static void Fade(Vector4& gone, const Vector3* tree)
    {
        const bool isSame = tree && tree->x == gone.x && tree->z == gone.y;
        if (tree && gone.w == 0)
            gone = {tree->x, tree->z, stump, 0};
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const float part = GameTime().RealDelta() / fadeTime;
        gone.z = MoveTowards(gone.z, vehicle && vehicle->DrivingDirection() > drivingOn ? bed : stump, part * stump);
        gone.w = MoveTowards(gone.w, isSame ? 1 : 0, part);
    }

    /// The hiding tree that is nearest to the vehicle.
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
            if (along > touching && along < least && aside < hidingWidth)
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
