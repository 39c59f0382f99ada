/*
 * Keeps the running comfort score and stages the halt at a bus stop. Verdicts, crashes, signs and
 * doors end in IncreasePoints or DecreasePoints, which take amounts and texts from one table,
 * change the score and show a message. Opening the doors at a stop rates punctuality and starts
 * the ShowBusStop routine, which turns the camera, moves the route on and then either gives the
 * view back or ends the ride. Loading a vehicle or a change of the recorder's state cancels that
 * routine.
 */
#include "ComfortPoints.h"

#include "BusStop.h"
#include "ChangeDoorCommand.h"
#include "GPSPlayerCar.h"
#include "audio/AudioManager.h"
#include "cameras/CabinCamera.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/physics/Contact.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "traffic/Sign.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Scoring
{
namespace
{
const Registered<ComfortPoints> registered;

constexpr Color praiseColor{0.2f, 1, 0.35f, 1};
constexpr Color blameColor{1, 0.3f, 0.25f, 1};
constexpr float felt = 1;         ///< metres a second; a vehicle that backs away from a wall touches it once more, but gently
constexpr float stopDuration = 5; ///< seconds until the passengers have got off
constexpr float viewDuration = 1; ///< further seconds until the camera looks ahead again
constexpr float sideways = 60;    ///< degrees that the driver looks towards the kerb; farther round, a wall is in the way
}

void Describe(Names<ComfortPoints::ComfortPointsType>& names)
{
    using enum ComfortPoints::ComfortPointsType;
    names.Add<Doors, Crossroad, Speed, Sign, Braking, Crash, Waypoint, Seatbelt, Blinkers, DoubleLine, HeadLights, Wipers>();
}

// One row of the scoring table. It holds member pointers instead of numbers, so the amounts set on
// the component itself apply. A row needs either points or cost, because DecreasePoints reads cost
// whenever points is null.
struct ComfortPoints::Kind
{
    ComfortPointsType type;
    Vector2 ComfortPoints::* points; ///< none for a kind that only costs points
    float ComfortPoints::* cost;
    const char* praise;
    const char* blame;
    bool ComfortPoints::* granted = nullptr; ///< set once this kind has changed the points
};

// KindOf uses the enum value as the index, so the rows must stay in the order of
// ComfortPointsType, without gaps. A new type needs its row at the matching position.
const ComfortPoints::Kind ComfortPoints::kinds[] = {
    {ComfortPointsType::Doors, &ComfortPoints::doorsPoints, nullptr, MiscTexts::doorsClosed, MiscTexts::doorLeftOpen},
    {ComfortPointsType::Crossroad, &ComfortPoints::crossroadPoints, nullptr, MiscTexts::greenLight, MiscTexts::redLight},
    {ComfortPointsType::Speed, &ComfortPoints::speedPoints, nullptr, MiscTexts::goodSpeed, MiscTexts::tooFast},
    {ComfortPointsType::Sign, &ComfortPoints::signPoints, nullptr, MiscTexts::roadSign, MiscTexts::roadSignMissed},
    {ComfortPointsType::Braking, nullptr, &ComfortPoints::brakingPoints, nullptr, MiscTexts::brakedTooHard},
    {ComfortPointsType::Crash, nullptr, &ComfortPoints::crashPoints, nullptr, MiscTexts::crash},
    {ComfortPointsType::Waypoint, &ComfortPoints::waypointPoints, nullptr, MiscTexts::onTime, MiscTexts::late},
    {ComfortPointsType::Seatbelt, &ComfortPoints::seatbeltPoints, nullptr, MiscTexts::seatBelt, MiscTexts::seatBelt,
     &ComfortPoints::SeatbeltBonusGranted},
    {ComfortPointsType::Blinkers, &ComfortPoints::blinkersPoints, nullptr, MiscTexts::indicators, MiscTexts::indicators},
    {ComfortPointsType::DoubleLine, nullptr, &ComfortPoints::doubleLinePoints, nullptr, MiscTexts::doubleLine},
    {ComfortPointsType::HeadLights, &ComfortPoints::headLightsPoints, nullptr, MiscTexts::headlights, MiscTexts::headlights,
     &ComfortPoints::HeadLightsBonusGranted},
    {ComfortPointsType::Wipers, &ComfortPoints::wipersPoints, nullptr, MiscTexts::wipers, MiscTexts::wipers,
     &ComfortPoints::WipersBonusGranted},
};

const ComfortPoints::Kind& ComfortPoints::KindOf(ComfortPointsType type) { return kinds[int(type)]; }

void ComfortPoints::Describe(Fields<ComfortPoints>& fields)
{
    using C = ComfortPoints;
    fields.Add<&C::startPoints, &C::minPoints, &C::maxPoints, &C::doorsPoints, &C::crossroadPoints, &C::speedPoints, &C::signPoints,
               &C::waypointPoints, &C::seatbeltPoints, &C::blinkersPoints, &C::headLightsPoints, &C::wipersPoints, &C::crashPoints,
               &C::doubleLinePoints, &C::brakingPoints, &C::nextPenalityTimeForSpeed, &C::nextRewardTimeForSpeed, &C::allowedSpeedExced,
               &C::allowedTimeForExceededSpeed, &C::defaultSpeedLimit, &C::nextPenalityTimeForSeatbelt, &C::nextPenalityTimeForHeadlights,
               &C::nextPenalityTimeForDoubleLine, &C::nextPenalityTimeForCrash, &C::trackBraking, &C::brakeTimeAllowed,
               &C::safeBrakingSpeed, &C::nextPenalityTimeForBrake, &C::contantCurveTimeCalculate>();
}

void ComfortPoints::OnCreate()
{
    currentPoints = startPoints;
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &ComfortPoints::HandleVehicleLoaded);
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this](RecorderState state) {
            // The order matters: the view is restored first, then the running routine is stopped.
            // GoOnFromBusStop comes last because it may schedule the end of the ride under the
            // same routine name, which EndBusStop would cancel.
            LookAtStop(false);
            EndBusStop();
            if (state == RecorderState::Recording)
                GoOnFromBusStop();
        });
    On(Sign::Judged,
       [this](bool isHeeded) { isHeeded ? IncreasePoints(ComfortPointsType::Sign) : DecreasePoints(ComfortPointsType::Sign); });
}

void ComfortPoints::HandleVehicleLoaded()
{
    EndBusStop();
    // Cleared directly instead of through LookAtStop(false), which would move the camera back to
    // the previous view.
    looksAtStop = false; // the new vehicle has its own view
    ShowDoorButton(false);
    currentPoints = startPoints;
    DoorsOpened = SeatbeltBonusGranted = HeadLightsBonusGranted = false;
    crashes = {};
    // Starts a pause at mission time 0. With the default of 2 seconds, contacts before second 2
    // cost nothing.
    crashes.Begin(0, nextPenalityTimeForCrash);
    Vehicle& vehicle = *GameManager::Instance()->Vehicle;
    On(vehicle.VehicleCollision, &ComfortPoints::HandleCrash);
    const Handle<WheeledVehicle> car = vehicle.Get<WheeledVehicle>();
    // A vehicle without wheels still loses points for crashes, but gets neither the lights nor the
    // GPSPlayerCar below.
    if (!car)
        return;
    car->FrontLights = std::max(car->FrontLights, 1); // the player has no switch for them
    // Added only if missing, so a vehicle that brings its own doesn't end up with two.
    if (!car->Get<Traffic_v2::GPSPlayerCar>())
        car->Object().Add<Traffic_v2::GPSPlayerCar>();
}

void ComfortPoints::HandleCrash(const Contact& contact)
{
    if (Length(contact.relativeVelocity) < felt)
        return;
    const float now = GameManager::Instance()->ElapsedTime;
    // A contact during the pause is dropped and doesn't lengthen it: after a crash at second 10,
    // one at 11 is ignored and one at 12 counts again.
    if (!crashes.IsOver(now, nextPenalityTimeForCrash))
        return;
    crashes.Begin(now, nextPenalityTimeForCrash);
    DecreasePoints(ComfortPointsType::Crash);
}

void ComfortPoints::Judge(ComfortPointsType type, Traffic_v2::Verdict verdict)
{
    if (!GameManager::Instance()->IsGameStarted) // the ride is over, and its rating is final
        return;
    if (verdict == Traffic_v2::Verdict::Bonus)
        IncreasePoints(type);
    else if (verdict == Traffic_v2::Verdict::Penalty)
        DecreasePoints(type);
}

void ComfortPoints::IncreasePoints(ComfortPointsType type, float multipler)
{
    const Kind& kind = KindOf(type);
    // Kinds that only cost points, such as Crash, earn nothing here and show no praise.
    if (kind.points)
    {
        Change(kind, (this->*kind.points).x * multipler);
        Show(kind.praise, praiseColor, 1);
    }
    // Only the upper bound can be passed by earning: 980 + 40 gives 1020, which is cut to 1000.
    currentPoints = std::min(maxPoints, currentPoints);
}

void ComfortPoints::DecreasePoints(ComfortPointsType type, float multipler)
{
    if (type == ComfortPointsType::Braking && !trackBraking)
        return;
    const Kind& kind = KindOf(type);
    // The stored costs are negative and get added, so a positive number here would reward the
    // fault.
    float amount = kind.points ? (this->*kind.points).y : this->*kind.cost;
    // A crash costs the same whatever multiplier the caller passes.
    if (type != ComfortPointsType::Crash)
        amount *= multipler;
    // Lateness is a fraction of seconds, so its cost is cut to whole points towards zero: 3.75
    // seconds at -10 give -37.5, and 37 points are taken.
    Change(kind, type == ComfortPointsType::Waypoint ? std::trunc(amount) : amount);
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->StopMessageDisplay(std::exchange(shownMessage, -1)); // removes praise, or the player wouldn't learn why points are gone
    Show(kind.blame, blameColor, 2);
    AudioManager::Announce("sounds/warning");
    // Raised to the minimum before the check below: 20 points minus 40 become 0, and the mission
    // is lost.
    currentPoints = std::max(minPoints, currentPoints);
    const Handle<GameManager> game = GameManager::Instance();
    if (currentPoints <= minPoints && game && game->IsGameStarted) // a bump after the last stop doesn't lose the mission
        game->Lose(Gameplay::FailureCause::TooRough);
}

void ComfortPoints::Change(const Kind& kind, float amount)
{
    currentPoints += amount;
    // Set by a penalty as well as by a bonus, so the flag means that this kind has been rated, not
    // that it was rewarded.
    if (kind.granted)
        this->*kind.granted = true;
    Log().Info("Comfort: " + NameOf(kind.type) + (amount < 0 ? " " : " +") + ToText(amount));
}

void ComfortPoints::Show(const char* text, const Color& color, float seconds)
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    const int shown = display ? display->DisplayMessage(text, {.style = {.color = color}, .animationTime = 0.1f, .duration = seconds}) : -1;
    // A negative result leaves the previous number in place, so DecreasePoints can still remove
    // the message that it belongs to.
    if (shown >= 0)
        shownMessage = shown;
}

// Stops

void ComfortPoints::ShowDoorButton(bool isShown)
{
    // The search has to include inactive objects, or a hidden button could never be found and
    // shown again.
    if (const Handle<ChangeDoorCommand> door = World::Current().Find<ChangeDoorCommand>(Including::Inactive))
        door->Object().SetActive(isShown);
}

void ComfortPoints::ChangeDoors()
{
    ShowDoorButton(false);
    DoorsOpened = !DoorsOpened;
    // Closing by hand earns the door points and ends here; punctuality is rated only on opening.
    if (!DoorsOpened)
        return IncreasePoints(ComfortPointsType::Doors);
    const Handle<BusStop> stop = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Get<BusStop>();
    if (!stop)
        return;
    const GameManager& game = *GameManager::Instance();
    // With a stop target of 50 and a BestTime of 55, opening at second 58 is 3 seconds late and
    // costs 30 points by default.
    const float due = std::max(stop->TargetTime(), game.BestTime); // an easier difficulty has a longer target time than the stop
    // On the Baby difficulty lateness is 0, so every arrival earns the reward.
    const float lateness = Settings::Chosen().GameDifficulty() == GameDifficulty::Baby ? 0 : game.ElapsedTime - due;
    if (lateness > 0)
        DecreasePoints(ComfortPointsType::Waypoint, lateness);
    else
        IncreasePoints(ComfortPointsType::Waypoint);
    StartRoutine(ShowBusStop(stop), "ShowBusStop");
}

void ComfortPoints::ForceDoorsShut()
{
    // BusStop looks at this flag before it calls, so clearing it keeps one departure from being
    // charged repeatedly.
    DoorsOpened = false;
    ShowDoorButton(false);
    DecreasePoints(ComfortPointsType::Doors);
}

/// The outside camera moves to show the stop; in the cabin the driver's view turns to it.
void ComfortPoints::LookAtStop(bool isShown)
{
    // Returns if the state doesn't change, so callers may restore the view without knowing whether
    // it was ever turned.
    if (std::exchange(looksAtStop, isShown) == isShown)
        return;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Remembered only on the way in. The way back then undoes the change for the view that was
    // turned, even if the player has switched cameras meanwhile.
    if (isShown)
        stopView = cameras.CurrentCamType();
    if (stopView == CameraType::Outside && isShown)
    {
        const BusStop& stop = *Waypoints::WaypointManager::Instance()->ActiveWaypoint->Get<BusStop>();
        cameras.SetCameraForBusStop(stop.CamPos, stop.busOutsideCameraYaw, stop.busOutsideCameraDistance, stop.busOutsideCameraPich);
    }
    else if (stopView == CameraType::Outside)
        cameras.ForceCameraPosition(cameras.LastOutsideCameraSettings());
    else if (const Handle<CabinCamera> cabin = World::Current().Find<CabinCamera>())
        isShown ? void(cabin->angleY = sideways) : cabin->LookAhead();
}

Routine ComfortPoints::ShowBusStop(Handle<BusStop> stop)
{
    const Handle<GameManager> game = GameManager::Instance();
    // Has to come before the stop is visited, because LookAtStop takes the camera settings from
    // the active waypoint.
    LookAtStop(true);
    stop->ActivateNextBusStop();
    // Replaces the target time set on activation, which doesn't allow for the halt. By default the
    // next stop is due 5 + 1 + 5 = 11 seconds from now.
    if (const Handle<BusStop> next = Waypoints::WaypointManager::Instance()->ActiveWaypoint->Get<BusStop>())
        next->ResetTargeTime(stopDuration + viewDuration);
    StopShown.Raise(true);
    co_await GameSeconds(stopDuration);
    if (!game->IsGameStarted) // lost meanwhile
        co_return;
    if (Waypoints::WaypointManager::Instance()->VisitedAll())
        co_return EndRide();
    LookAtStop(false);
    co_await GameSeconds(viewDuration);
    StopShown.Raise(false);
    // The doors may have been shut during the halt; the button comes back only if they are still
    // open.
    ShowDoorButton(DoorsOpened);
}

void ComfortPoints::EndRide()
{
    const Handle<GameManager> game = GameManager::Instance();
    game->PlayEndGameAnimation(GameResult::Finished);
    game->Vehicle->StopEngine();
}

/// After a rewind to a moment when passengers were getting off: they don't do it twice.
void ComfortPoints::GoOnFromBusStop()
{
    if (!GameManager::Instance()->IsGameStarted) // the end of a run also ends a rewind
        return;
    const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    // With the whole route visited, only the end of the ride is left to do. It shares the
    // routine's name, so EndBusStop can cancel it too.
    if (route.VisitedAll() && route.ActiveWaypoint && route.ActiveWaypoint->Get<BusStop>())
        After(0, EndRide, "ShowBusStop");
    else
        ShowDoorButton(DoorsOpened);
}

// Also runs when no stop is being shown, so listeners of StopShown can get false without a
// preceding true.
void ComfortPoints::EndBusStop()
{
    StopRoutines("ShowBusStop");
    StopShown.Raise(false);
}
}
