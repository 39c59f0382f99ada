/*
 * Runs the start countdown on two events of GameManager: VehicleLoaded takes control from the car
 * and lights the red lamps, LevelLoaded starts the counting routine. GameManager waits for a car
 * that can't drive yet, so giving control back here is also what lets the mission begin.
 */
#include "DelayStart.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/wheeled/Drivetrain.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DelayStart> registered;

void Show(const DelayStart::Lamps& lamps, bool shown)
{
    // Entries of the list may be unset and are skipped.
    for (const Handle<SceneObject>& lamp : lamps)
        if (lamp)
            lamp->SetActive(shown);
}
}

void DelayStart::Describe(Fields<DelayStart>& fields)
{
    fields.Add<&DelayStart::number, &DelayStart::timeToStart, &DelayStart::RedLights, &DelayStart::GreenLights, &DelayStart::LightFrames,
               &DelayStart::redCol, &DelayStart::greenCol, &DelayStart::countSound, &DelayStart::goSound>();
}

void DelayStart::OnCreate()
{
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->VehicleLoaded, [this] { HoldCar(); });
        On(game->LevelLoaded, [this] { StartRoutine(CountDown(), "CountDown"); });
    }
    number->SetText("");
}

void DelayStart::HoldCar()
{
    StopRoutines(); // an older countdown would release this car
    vehicle = GameManager::Instance()->Vehicle;
    vehicle->SetCanDrive(false);
    Show(RedLights, true);
    Show(GreenLights, false);
    Show(LightFrames, true);
}

Routine DelayStart::CountDown()
{
    // Keeps the text and changes only its colour, for the second before the first number.
    Write(number->Text(), redCol);
    co_await GameSeconds(1);
    for (int left = timeToStart; left > 0; --left)
    {
        Write(std::to_string(left), redCol);
        Play(countSound);
        // The number left picks the lamp. With three lamps, 3 puts out index 2, then 2 index 1 and
        // 1 index 0. If timeToStart is 5, the numbers 5 and 4 find no lamp and all stay lit until
        // 3.
        if (std::size_t(left) <= RedLights.size())
            Show({RedLights[std::size_t(left - 1)]}, false);
        co_await GameSeconds(1);
    }
    Write("GO!", greenCol);
    Play(goSound);
    Show(GreenLights, true);
    // The car may have gone during the waits, so the handle is tested again.
    if (vehicle)
    {
        vehicle->SetCanDrive(true);
        if (const Handle<Drivetrain> drivetrain = vehicle->Get<Drivetrain>())
            Log().Info(std::to_string(drivetrain->gear));
    }
    // The car can drive already; only the text and the frames stay for another second.
    co_await GameSeconds(1);
    Show(LightFrames, false);
    Write("", greenCol);
}

void DelayStart::Play(const std::shared_ptr<AudioClip>& sound)
{
    if (const Handle<AudioSource> source = Get<AudioSource>())
        source->PlayOnce(sound);
}

void DelayStart::Write(const std::string& text, const Color& color)
{
    number->SetColor(color);
    number->SetBottomColor(color);
    number->SetText(text);
}
}
