#include "engine/audio/AudioSource.h"
#include "engine/math/Degrees.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Trailer.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
constexpr float bumper = 0.5f;  ///< metres above the ground
constexpr float grazing = 0.3f; ///< metres under the vehicle's side, up to which the post bends sideways
constexpr float lying = 1.8f;   ///< metres of the bent post that the vehicle still holds down after passing its foot
constexpr float swaying = 2;    ///< seconds
constexpr float loudest = 8;    ///< m/s at which the knock reaches full volume
constexpr float farthest = 25;  ///< metres; a vehicle whose middle is farther away can't touch the post

/// A post in the ground, such as a traffic sign's. The player's vehicle bends it down, and it springs back up behind the vehicle. It isn't
/// solid, and its angle follows from the vehicle's position, so it is right during a rewind too.
class BendingPost : public Component
{
protected:
    void OnStart() override { upright = Rotation(); }
    void OnUpdate() override
    {
        const float pushed = Pushed();
        if (pushed == 0 && bend == 0)
            return;
        sinceFree = pushed > 0 ? 0 : sinceFree + GameTime().Delta();
        if (pushed > 0)
            bend = pushed;
        else if (sinceFree > swaying || GameStateRecorder::IsTurningBack())
            bend = 0;
        const float now = bend * std::exp(-3 * sinceFree) * std::cos(5 * sinceFree);
        Object().SetRotation(Quaternion::AngleAxis(now, Cross(Vector3::Up(), away)) * upright);
    }

private:
    /// Degrees to which the vehicle bends the post; 0 while nothing touches it.
    float Pushed()
    {
        const Handle<Vehicle> player = PlayersVehicle();
        if (!player || Distance(player->Position(), Position()) > farthest)
            return 0;
        const GameManager& game = *GameManager::Instance();
        const Gameplay::VehicleSize& size = game.VehicleSize;
        float pushed = PushedBy(player->Object(), size.cabBounds);
        for (std::size_t i = 0; i < game.Trailers.size() && pushed == 0; ++i)
            pushed = PushedBy(game.Trailers[i]->Object(),
                              {size.trailersBounds[i].center - size.trailersPlaces[i], size.trailersBounds[i].extents});
        return pushed;
    }
    float PushedBy(const SceneObject& part, const Bounds& size)
    {
        const auto fromMiddle = [&](const Vector3& place) { return part.PointToLocal(place) - size.center; };
        const auto isUnder = [&](const Vector3& place) { return std::abs(place.x) < size.extents.x && std::abs(place.z) < size.extents.z; };
        const Vector3 foot = fromMiddle(Position());
        const bool isHeld = bend > 0 && sinceFree == 0;
        if (!isUnder(foot) && !(isHeld && isUnder(fromMiddle(Position() + away * lying))))
            return 0;
        const Vehicle& player = *PlayersVehicle();
        if (!isHeld)
        {
            const float side = size.extents.x - std::abs(foot.x), end = size.extents.z - std::abs(foot.z);
            away = part.DirectionToWorld(side < std::min(end, grazing) ? Vector3{Sign(foot.x), 0, 0}
                                                                       : Vector3{0, 0, Sign(player.DrivingDirection())});
            if (const Handle<AudioSource> knock = Get<AudioSource>(); knock && !GameStateRecorder::IsTurningBack())
                knock->PlayAt(Clamp01(player.Velocity() / loudest));
        }
        const Vector3 way = part.DirectionToLocal(away);
        const float past = std::abs(way.x) * size.extents.x + std::abs(way.z) * size.extents.z - Dot(foot, way);
        return std::atan2(past, bumper) * degreesPerRadian;
    }

    Quaternion upright;
    Vector3 away;        ///< direction in which the post is bent
    float bend = 0;      ///< degrees at the last touch
    float sinceFree = 0; ///< seconds since the last touch
};

const Registered<BendingPost> registered;
}
}
