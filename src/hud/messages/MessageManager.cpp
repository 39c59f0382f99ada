#include "MessageManager.h"

#include "audio/AudioManager.h"
#include "engine/physics/RigidBody.h"
#include "levels/BoatZoneFinish.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "vehicles/Trailer.h"
#include "vehicles/boats/Boat.h"
#include "vehicles/driver/ControlWords.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageManager> registered;

constexpr float waitTime = 0.7f; ///< seconds a vehicle stands half in a berth or bay, or too early at the goal, before the player is told
constexpr float always = 86400;  ///< seconds; longer than any drive
constexpr float passing = 3;     ///< metres per second; a vehicle that leaves the goal more slowly is only manoeuvring
constexpr char turnBack[] = "You missed one. Turn back!";

constexpr Color digitColors[] = {{1, 0, 0, 1}, {1, 0.66f, 0, 1}, {0.29f, 0.69f, 0.02f, 1}}; // 1, 2, 3

/// Whether the vehicle stands still at full throttle.
bool Pushes(Vehicle& vehicle)
{
    const PlayerInput& player = PlayerInput::Instance();
    return vehicle.Velocity() < 0.5f && player.Throttle() > 0.9f && player.Brakes() == 0 && player.HandBrake() == 0 && vehicle.CanDrive() &&
           vehicle.Get<WheeledVehicle>() && !vehicle.Rigidbody()->IsKinematic();
}

/// Whether the vehicle has stopped; a boat always drifts a little.
bool Stands(const Vehicle& vehicle) { return vehicle.Velocity() < (vehicle.Get<Boat>() ? 0.8f : 0.22f); }

/// Whether the vehicle is at a waypoint whose turn hasn't come, and not at the next one as well.
bool IsEarlyAtStop()
{
    const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    const auto isIn = [](const Handle<Waypoints::Waypoint>& each) { return !each->IsVisited && each->IsVehicleInside(); };
    return std::ranges::any_of(route.Waypoints, isIn) && !isIn(route.ActiveWaypoint);
}

int Show(const std::string& text, const MessageDisplayManager::Options& options)
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    return display ? display->DisplayMessage(text, options) : -1;
}

void Hide(int message)
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->StopMessageDisplay(message);
}
}

Handle<MessageManager> MessageManager::Instance() { return World::Current().Find<MessageManager>(); }

void MessageManager::Describe(Fields<MessageManager>& fields)
{
    fields.Add<&MessageManager::countdownDisplayTime, &MessageManager::countdownAnimationTime, &MessageManager::warningMessageDuration,
               &MessageManager::stuckTime>();
}

void MessageManager::OnStart()
{
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, &MessageManager::WatchVehicle);
        On(game->GameRestart, &MessageManager::StopCountDown);
        On(game->GameFinished, &MessageManager::StopCountDown);
        On(game->EndGameAnimationStarted, &MessageManager::TakeBackWarning);
        On(game->LevelPreload, &MessageManager::TakeBackWarning); // the vehicle that the warning was about is being replaced
        if (const Handle<Waypoints::WaypointManager> route = Waypoints::WaypointManager::Instance())
        {
            const auto tell = [this, game](const char* text) {
                if (game->GameState() == GameState::Playing)
                    Warn(text);
            };
            On(route->WaypointVisited, [this, tell](Waypoints::Waypoint&, bool isVisited) {
                if (!isVisited)
                    tell("You missed one. Just go on!");
                else if (warningText == turnBack)
                    TakeBackWarning(); // the player has turned back
            });
            On(route->WaypointMissed, [tell] { tell(turnBack); });
        }
    }
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, &MessageManager::TakeBackWarning); // the rewind may have undone the mistake
}

void MessageManager::PlayCountDown()
{
    CountDownRunning = true;
    StartRoutine(CountDown(), "CountDown");
}

void MessageManager::StopCountDown()
{
    CountDownRunning = false;
    StopRoutines("CountDown");
    HideDigit();
    CountdownCanceled.Raise();
}

void MessageManager::HideDigit() { Hide(std::exchange(digit, -1)); } // forget its id: the label also shows other messages

Routine MessageManager::CountDown()
{
    for (int counter = 3; counter > 0 && CountDownRunning; --counter)
    {
        MessageStyle style;
        style.color = digitColors[counter - 1];
        style.isCountdown = true;
        digit = Show(std::to_string(counter), {.style = style, .animationTime = countdownAnimationTime, .duration = countdownDisplayTime});
        const float end = GameTime().RealNow() + countdownAnimationTime + countdownDisplayTime;
        co_await Until([this, end] { return !CountDownRunning || GameTime().RealNow() >= end; });
        HideDigit(); // make room for the next message instead of waiting for the fade-out
    }
    if (!CountDownRunning)
        co_return;
    CountDownRunning = false;
    CountdownFinished.Raise();
}

void MessageManager::WatchVehicle()
{
    const Handle<GameManager> game = GameManager::Instance();
    isEarlyAtGoal = false;
    if (!game->Vehicle)
        return;
    On(game->Vehicle->EndGameTriggerEntered, [this, game] {
        if (!isStillTrue)
            TakeBackWarning(); // the vehicle is back in the goal
        const bool isDocking = game->FinishMonitor && game->FinishMonitor->Get<Levels::BoatZoneFinish>();
        CheckArrival([game, isDocking] { return game->Vehicle->CorrectApproachAngle() || isDocking; });
    });
    On(game->Vehicle->EndGameTriggerExited, [this, game] {
        isEarlyAtGoal = false;
        TakeBackWarning(); // the warning was about the goal
        if (game->GameState() == GameState::Playing && game->Vehicle->Velocity() > passing &&
            Waypoints::WaypointManager::Instance()->VisitedAll())
            Warn("Stop in the yellow frame");
    });
    for (const Handle<Trailer>& trailer : game->Trailers)
    {
        On(trailer->EndGameTriggerEntered, [this, trailer] { CheckArrival([trailer] { return trailer->CorrectApproachAngle; }); });
        On(trailer->EndGameTriggerExited, [this] {
            isEarlyAtGoal = false;
            TakeBackWarning();
        });
    }
}

void MessageManager::CheckArrival(const std::function<bool()>& isRightWayRound)
{
    isEarlyAtGoal = !Waypoints::WaypointManager::Instance()->VisitedAll();
    if (!isEarlyAtGoal && !isRightWayRound())
        Warn(MiscTexts::turnAround, std::not_fn(isRightWayRound));
}

void MessageManager::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const bool isTurningBack = GameStateRecorder::IsTurningBack();
    const bool drives = game && game->Vehicle && game->GameState() == GameState::Playing && !isTurningBack;
    if (isStillTrue && (isTurningBack || !isStillTrue()))
        TakeBackWarning();
    else if (isStillTrue && warning < 0)
        ShowWarning(); // another message had replaced the warning
    HelpWhoIsStuck(drives && Pushes(*game->Vehicle));
    TellWayOn(drives ? WayOn() : "", drives && Stands(*game->Vehicle));
}

void MessageManager::HelpWhoIsStuck(bool pushes)
{
    pushedFor = pushes ? pushedFor + GameTime().Delta() : 0;
    if (pushedFor <= stuckTime)
        return;
    if (isStillTrue)
        TakeBackWarning(); // getting unstuck comes first
    Warn(InWordsForControls("Stuck? [Hold the down arrow|Hold the left trigger|Reverse] to get away"));
}

/// Message for a player who stops near the next waypoint or the goal without being fully in it, or who is too early at the goal or at a
/// later waypoint. Otherwise empty.
std::string MessageManager::WayOn() const
{
    const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
    if (const std::string way = route.ActiveWaypoint ? route.ActiveWaypoint->WayIn() : ""; !way.empty())
        return way;
    if (IsEarlyAtStop() || (isEarlyAtGoal && !route.VisitedAll()))
        return MiscTexts::finishCourseFirst;
    const GameManager& game = *GameManager::Instance();
    return game.FinishMonitor ? game.FinishMonitor->WayIn() : "";
}

/// Shows `way` once the vehicle has stood still for a moment.
void MessageManager::TellWayOn(const std::string& way, bool stands)
{
    waitsFor = way.empty() || !stands ? 0 : waitsFor + GameTime().Delta();
    if (waitsFor > waitTime)
        Warn(way, [this, way] { return GameManager::Instance()->GameState() == GameState::Playing && WayOn() == way; });
}

void MessageManager::Warn(const std::string& text, std::function<bool()> isTrue)
{
    if (turnAroundActive)
        return;
    turnAroundActive = true;
    warningText = text;
    isStillTrue = std::move(isTrue);
    if (!isStillTrue)
        After(
            warningMessageDuration,
            [this] {
                Hide(warning); // make room for the next message instead of waiting for the fade-out
                turnAroundActive = false;
            },
            "lock");
    AudioManager::Announce("sounds/warning");
    ShowWarning();
}

void MessageManager::ShowWarning()
{
    const float duration = isStillTrue ? always : warningMessageDuration;
    warning = Show(warningText, {.style = MessageStyle::Warning, .animationTime = 0.5f, .duration = duration});
}

/// Removes the warning, which no longer applies.
void MessageManager::TakeBackWarning()
{
    if (turnAroundActive) // else its label shows another message
        Hide(warning);
    StopRoutines("lock");
    turnAroundActive = false;
    isStillTrue = {};
}
}
