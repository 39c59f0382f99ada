#include "ForgivenTouches.h"
#include "flight/FlightManager.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/BoatController.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/TouchScreenCarController.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
bool IsAground(const Vehicle& vehicle)
{
    const Handle<BoatController> boat = vehicle.Get<BoatController>();
    return boat && !boat->IsAfloat();
}

/// Whether the vehicle lies on its side or roof, is a boat ashore, or has fallen below the ground.
bool Lies(const Vehicle& vehicle)
{
    constexpr float below = -2; // metres; no street or beach lies so low
    return vehicle.Position().y < below || IsAground(vehicle) || (vehicle.Object().Up().y < 0.5f && vehicle.Velocity() < 1);
}

/// Where the player tries to drive: 1 ahead, −1 back, 0 neither. Always 0 for an aircraft, which can't back up.
int Pushes(const Vehicle& vehicle)
{
    constexpr float hard = 0.5f;
    if (const Handle<WheeledVehicle> car = vehicle.Get<WheeledVehicle>())
    {
        const CarController& driver = *car->CarController();
        const bool pushes = driver.throttleInput > hard && driver.brakeInput == 0 && driver.handbrakeInput == 0;
        return !pushes ? 0 : car->Drivetrain()->gear > car->Drivetrain()->firstReverse ? 1 : -1;
    }
    const PlayerInput& player = PlayerInput::Instance();
    const float lever = vehicle.Get<BoatController>() ? player.Throttle() - player.Brakes() : 0;
    return int(lever > hard) - int(lever < -hard);
}

/// An area that the vehicle hasn't left for a while.
struct Haunt
{
    float size; ///< radius in metres
    Vector3 place;
    float came = 0; ///< game time at which the vehicle entered

    /// Whether the vehicle is outside, or a rewind went back to before it entered. If so, the area moves to the vehicle.
    bool IsLeft(const Vehicle& vehicle)
    {
        const float now = GameManager::Instance()->ElapsedTime;
        if (Distance(vehicle.Position(), place) <= size && now >= came)
            return false;
        place = vehicle.Position(), came = now;
        return true;
    }
};

/// Rewinds to before the vehicle got stuck: it lies on its side, or the player has tried both ways in vain, wedged or with the wheels in
/// the air. If the vehicle crashes repeatedly in one corner, and no rewind reaches back to before it came there, it may touch everything
/// until it is out; but not close to the next waypoint or goal.
class StuckVehicle : public Component
{
public:
    float patience = 1.5f; ///< seconds of lying, as the vehicle may still tip back, or of pushing in vain each way

    static void Describe(Fields<StuckVehicle>& fields) { fields.Add<&StuckVehicle::patience>(); }

protected:
    void OnStart() override
    {
        On(GameManager::Instance()->LevelLoaded, [this] { ahead = back = 0, crashes = 0, isLastGo = false; });
        On(GameStateRecorder::Instance()->Resumed,
           [this] { crashes += GameManager::Instance()->FailureCause == FailureCause::Crash && !IsByNextPlace(); });
    }
    void OnUpdate() override
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const Handle<FlightManager> flight = FlightManager::Instance();
        const bool comesBack = flight && flight->aircraft && flight->aircraft->IsCrashed(); // a crashed aircraft respawns by itself
        if (!vehicle || comesBack || GameManager::Instance()->GameState() != GameState::Playing || GameStateRecorder::IsTurningBack())
        {
            lying = 0;
            return;
        }
        lying = Lies(*vehicle) ? lying + GameTime().Delta() : 0;
        if (lying == 0 && vehicle->Object().Up().y > 0.8f)
            Follow(*vehicle);
        CountTries(*vehicle);
        const float enough = isLastGo ? 4 * patience : patience;                               // it may take seconds to get off a wall
        const float tried = std::min(ahead, back) / (isLastGo && MayTouchAll() ? 3.0f : 1.0f); // it takes time to turn out of a corner
        if (std::max(lying, tried) > enough)
            TurnBack();
    }

private:
    void CountTries(const Vehicle& vehicle)
    {
        constexpr float start = 0.7f; // seconds that it takes a free vehicle to move off
        constexpr float still = 0.3f; // metres per second
        const int now = vehicle.CanDrive() ? Pushes(vehicle) : 0;
        pushed = now == std::exchange(way, now) ? pushed + GameTime().Delta() : 0;
        if (now != 0 && pushed > start && std::abs(vehicle.DrivingDirection()) < still)
            (now > 0 ? ahead : back) += GameTime().Delta();
    }

    void Follow(const Vehicle& vehicle)
    {
        if (spot.IsLeft(vehicle))
            ahead = back = 0, isLastGo = false;
        if (corner.IsLeft(vehicle))
            crashes = 0;
        Object().GetOrAdd<ForgivenTouches>()->all = MayTouchAll();
    }
    bool IsByNextPlace() const
    {
        constexpr float near = 20; // metres
        const std::optional<Vector3> next = WaypointManager::NextPlace();
        return next && Distance(*next, corner.place) < near;
    }
    bool MayTouchAll() const { return crashes > 1 && corner.came < GameStateRecorder::Instance()->EarliestTime() && !IsByNextPlace(); }

    /// Counts as leaving the area, which Baby and invulnerability don't prevent. If the vehicle came here before the earliest recorded
    /// time, the player gets one more try from there, and then loses.
    void TurnBack()
    {
        constexpr float toChoose = 1; // seconds before the vehicle came here, so that the player can avoid it
        GameManager& game = *GameManager::Instance();
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        ahead = back = 0;
        const FailureCause cause = IsAground(*PlayersVehicle()) ? FailureCause::Aground : FailureCause::Stuck;
        const float earliest = recorder.EarliestTime();
        if (spot.came < earliest && std::exchange(isLastGo, true))
            return game.Lose(cause);
        recorder.SetTimeEndLimit(std::max(spot.came - toChoose, earliest));
        game.StartCrashHandlingProcess(CrashContext::EndAreaCrash, 0, cause);
    }

    Haunt spot{.size = 5};                ///< large enough for moving to and fro between two houses without getting out
    Haunt corner{.size = 10};             ///< larger, as the vehicle may touch other things on its way out
    int way = 0;                          ///< the last result of Pushes
    float pushed = 0;                     ///< seconds of pushing that way
    float lying = 0, ahead = 0, back = 0; ///< seconds of lying, and of pushing in vain each way
    int crashes = 0;                      ///< in that corner
    bool isLastGo = false;
};

const Registered<StuckVehicle> registered;
}
}
