/*
 * Converts the vehicle's velocity to km/h each frame, smooths it if wanted, and shows the result
 * on the needle and in the digits.
 */
#include "SpeedMeter.h"

#include "engine/math/Approach.h"
#include "engine/sprite/TextSprite.h"
#include "flight/FlightManager.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SpeedMeter> registered;
}

void SpeedMeter::Describe(Fields<SpeedMeter>& fields)
{
    fields
        .Add<&SpeedMeter::diskArrow, &SpeedMeter::speedValue, &SpeedMeter::maxSpeedOnMeter, &SpeedMeter::smooth, &SpeedMeter::smoothTime>();
}

void SpeedMeter::OnCreate()
{
    On(FlightManager::SpeedRangeSet, [this](float fastest) { maxSpeedOnMeter = fastest; });
}

void SpeedMeter::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game || !game->Vehicle || !diskArrow)
        return;
    const float speed = game->unitToKm * game->Vehicle->Velocity();
    // During a rewind the meter follows the speed without delay. Otherwise smoothValue carries the
    // rate of change from frame to frame.
    currentSpeed = smooth && !GameStateRecorder::IsTurningBack()
                       ? SmoothDamp(currentSpeed, speed, smoothValue, smoothTime, GameTime().Delta())
                       : speed;
    // At 60 of 120 km/h the needle stands at -90 degrees. It stops at the end of the scale, while
    // the digits go on.
    diskArrow->SetLocalEulerAngles({0, 0, -180 * std::clamp(currentSpeed, 0.0f, maxSpeedOnMeter) / maxSpeedOnMeter});
    speedValue->SetText(std::to_string(int(currentSpeed)));
}
}
