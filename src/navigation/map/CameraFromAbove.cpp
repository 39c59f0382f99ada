/*
 * Keeps the map cameras above the player's vehicle, which they take as their target once it has
 * loaded and let go at a restart. Both move in the late update. The mini-map's camera is switched
 * off at the start, so it renders only when its own update asks for a frame.
 */
#include "CameraFromAbove.h"

#include "engine/render/Camera.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MRCameraFollowAfterTarget, Traffic_v2::GPSCameraPlayer> registered;
}

void CameraFromAbove::OnCreate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    On(game->VehicleLoaded, [this, game] { target = &game->Vehicle->Object(); });
    On(game->GameRestart, [this] { target = nullptr; });
    if (game->Vehicle)
        target = &game->Vehicle->Object();
}

void CameraFromAbove::Follow(float height) { Object().SetPosition({target->Position().x, height, target->Position().z}); }

void MRCameraFollowAfterTarget::OnLateUpdate()
{
    if (target)
        Follow(Position().y);
}
}

namespace Trevalo::Traffic_v2
{
void GPSCameraPlayer::Describe(Fields<GPSCameraPlayer>& fields)
{
    fields.Add<&GPSCameraPlayer::mapHeigth, &GPSCameraPlayer::framesToUpdate>();
}

void GPSCameraPlayer::OnStart() { Get<Camera>()->SetEnabled(false); }

void GPSCameraPlayer::OnLateUpdate()
{
    // Frames count only while there is a target, and the first one draws at once: with 3, frames
    // 0, 3 and 6 do.
    if (!target || frame++ % std::max(1, framesToUpdate) != 0)
        return;
    Follow(mapHeigth);
    Object().SetRotation(Quaternion::Euler(90, target->EulerAngles().y, 0));
    Get<Camera>()->DrawOnce();
}
}
