/*
 * Films the arrows with a camera of its own into a texture, and shows that on the HUD with the
 * distance as text. OnCreate joins camera, texture and picture once; each late update then asks
 * WaypointArrow for a target, switches the parts on or off together and places the camera behind
 * and above the vehicle.
 */
#include "WaypointArrowPlate.h"

#include "WaypointArrow.h"
#include "engine/data/Number.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaypointArrowPlate> registered;
constexpr int pixels = 192;  ///< about twice as many as are shown, for smooth edges
constexpr float height = 55; ///< degrees above the horizon that the eye looks from
constexpr float away = 6;    ///< metres
}

void WaypointArrowPlate::Describe(Fields<WaypointArrowPlate>& fields)
{
    fields.Add<&WaypointArrowPlate::arrows, &WaypointArrowPlate::eye, &WaypointArrowPlate::picture, &WaypointArrowPlate::distance,
               &WaypointArrowPlate::back>();
}

void WaypointArrowPlate::OnCreate()
{
    eye->target = std::make_shared<Texture>(pixels, pixels);
    eye->target->wrap = Texture::Wrap::Clamp;
    picture->Material().SetTexture(eye->target);
}

void WaypointArrowPlate::OnLateUpdate()
{
    const std::optional<float> metres = arrows->TargetDistance();
    eye->SetEnabled(bool(metres));
    picture->SetEnabled(bool(metres));
    // MetresToDrive dereferences the first arrow, so it may be called only when `metres` holds a
    // value.
    distance->SetText(metres ? DistanceText(arrows->MetresToDrive()) : "");
    if (back)
        back->SetActive(bool(metres));
    const Handle<Camera> main = Camera::Main();
    if (!metres || !main)
        return;
    const Quaternion look = Quaternion::Euler(height, main->Object().EulerAngles().y, 0);
    // At 55 degrees and 6 m, the eye is about 4.9 m above the vehicle's position and 3.4 m behind
    // it, as seen from the main camera's heading.
    eye->Object().SetPose(GameManager::Instance()->Vehicle->Position() - look * Vector3{0, 0, away}, look);
}

/// Crashes and menus hide the arrows at once, while the HUD's other plates are still fading.
void WaypointArrowPlate::OnDisable()
{
    if (back)
        back->SetActive(false);
}

std::string WaypointArrowPlate::DistanceText(float metres)
{
    // From 995 on, steps of ten would round to "1000 m"; 1234 becomes 1.2 km.
    if (metres >= 995)
        return ToText(std::round(metres / 100) / 10) + " km";
    // So 17.4 gives 17 m, 37 gives 35 m and 234 gives 230 m.
    const float step = metres < 20 ? 1 : metres < 100 ? 5 : 10;
    return ToText(int(std::round(metres / step) * step)) + " m";
}
}
