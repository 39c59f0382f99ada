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

constexpr float waitTime = 0.7f; ///< seconds that one stands half in a berth or bay, or too early at the goal
constexpr float always = 86400;  ///< seconds; longer than any drive
constexpr float passing = 3;     ///< metres per second; who leaves them more slowly only tries again
constexpr char turnBack[] = "You missed one. Turn back!";

constexpr Color digitColors[] = {{1, 0, 0, 1}, {1, 0.66f, 0, 1}, {0.29f, 0.69f, 0.02f, 1}}; // 1, 2, 3

/// At full throttle on the spot.
bool Pushes(Vehicle& vehicle)
{
    const PlayerInput& player = PlayerInput::Instance();
    return vehicle.Velocity() < 0.5f && player.Throttle() > 0.9f && player.Brakes() == 0 && player.HandBrake() == 0 && vehicle.CanDrive() &&
           vehicle.Get<WheeledVehicle>() && !vehicle.Rigidbody()->IsKinematic();
}

/// A boat never does so quite.
bool Stands(const Vehicle& vehicle) { return vehicle.Velocity() < (vehicle.Get<Boat>() ? 0.8f : 0.22f); }

/// At a stop whose turn hasn't come, and not at the next one, too.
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
        On(game->LevelPreload, &MessageManager::TakeBackWarning); // it was about a vehicle that goes now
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
                    TakeBackWarning(); // he has
            });
            On(route->WaypointMissed, [tell] { tell(turnBack); });
        }
    }
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, &MessageManager::TakeBackWarning); // it may be true again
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

void MessageManager::HideDigit() { Hide(std::exchange(digit, -1)); } // its label shows other messages, too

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
        HideDigit(); // room for the next one, before it has vanished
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
            TakeBackWarning(); // he has come back
        const bool isDocking = game->FinishMonitor && game->FinishMonitor->Get<Levels::BoatZoneFinish>();
        CheckArrival([game, isDocking] { return game->Vehicle->CorrectApproachAngle() || isDocking; });
    });
    On(game->Vehicle->EndGameTriggerExited, [this, game] {
        isEarlyAtGoal = false;
        TakeBackWarning(); // it was about the goal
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
        ShowWarning(); // another message stood in its place
    HelpWhoIsStuck(drives && Pushes(*game->Vehicle));
    TellWayOn(drives ? WayOn() : "", drives && Stands(*game->Vehicle));
}

void MessageManager::HelpWhoIsStuck(bool pushes)
{
    pushedFor = pushes ? pushedFor + GameTime().Delta() : 0;
    if (pushedFor <= stuckTime)
        return;
    if (isStillTrue)
        TakeBackWarning(); // first he has to get away
    Warn(InWordsForControls("Stuck? [Hold the down arrow|Hold the left trigger|Reverse] to get away"));
}

/// Onto the next place, or into the goal, for who is near but doesn't stand well; or back to the course, which may lead through the goal,
/// or past whoever is helped later.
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

/// To who has stood there for a moment.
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
                Hide(warning); // room for the next one, before it has vanished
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

/// It would now be wrong.
void MessageManager::TakeBackWarning()
{
    if (turnAroundActive) // else its label shows another message
        Hide(warning);
    StopRoutines("lock");
    turnAroundActive = false;
    isStillTrue = {};
}
}
