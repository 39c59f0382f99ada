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
/// On his side, on his roof, ashore with a boat, or below the ground, where he falls for ever.
bool Lies(const Vehicle& vehicle)
{
    constexpr float below = -2; // metres; no street or beach lies so low
    const Handle<BoatController> boat = vehicle.Get<BoatController>();
    return vehicle.Position().y < below || (boat && !boat->IsAfloat()) || (vehicle.Object().Up().y < 0.5f && vehicle.Velocity() < 1);
}

/// 1 ahead, −1 back, 0 neither. An aircraft has no way back.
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

/// From where he hasn't got away for a while.
struct Haunt
{
    float size; ///< metres
    Vector3 place;
    float came = 0; ///< the game's time, there

    /// For another one, or back in time to before he came. Begins anew there.
    bool IsLeft(const Vehicle& vehicle)
    {
        const float now = GameManager::Instance()->ElapsedTime;
        if (Distance(vehicle.Position(), place) <= size && now >= came)
            return false;
        place = vehicle.Position(), came = now;
        return true;
    }
};

/// Turns back time for whom no key helps any more, to before he came there: he lies, or has tried both ways and is still on the spot,
/// wedged, or with his wheels in the air. Who crashes again and again on one spot, and can't turn back time to before he came there, may
/// touch what stands around him until he is out; but not where he is to park.
class StuckVehicle : public Component
{
public:
    float patience = 1.5f; ///< seconds that he lies, since he may still tip back, or pushes in vain, each way

    static void Describe(Fields<StuckVehicle>& fields) { fields.Add<&StuckVehicle::patience>(); }

protected:
    void OnStart() override
    {
        On(GameStateRecorder::Instance()->Resumed, [this] { crashes += GameManager::Instance()->FailureCause == FailureCause::Crash; });
    }
    void OnUpdate() override
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const Handle<FlightManager> flight = FlightManager::Instance();
        const bool comesBack = flight && flight->aircraft && flight->aircraft->IsCrashed(); // by itself
        if (!vehicle || comesBack || GameManager::Instance()->GameState() != GameState::Playing || GameStateRecorder::IsTurningBack())
        {
            lying = 0;
            return;
        }
        lying = Lies(*vehicle) ? lying + GameTime().Delta() : 0;
        if (lying == 0 && vehicle->Object().Up().y > 0.8f)
            Follow(*vehicle);
        CountTries(*vehicle);
        const float enough = isLastGo ? 4 * patience : patience;                               // some get off a wall only after seconds
        const float tried = std::min(ahead, back) / (isLastGo && MayTouchAll() ? 3.0f : 1.0f); // out of a corner one turns metre by metre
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
    bool MayTouchAll() const
    {
        constexpr float near = 20; // metres
        const std::optional<Vector3> next = WaypointManager::NextPlace();
        return crashes > 1 && corner.came < GameStateRecorder::Instance()->EarliestTime() &&
               !(next && Distance(*next, corner.place) < near);
    }

    /// Like leaving the area, it counts at the easiest level and under protection, too. Who came there before all that is remembered has
    /// one more go from as early as possible, and then loses.
    void TurnBack()
    {
        constexpr float toChoose = 1; // seconds, in which he may do something else
        GameManager& game = *GameManager::Instance();
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        ahead = back = 0;
        const float earliest = recorder.EarliestTime();
        if (spot.came < earliest && std::exchange(isLastGo, true))
            return game.Lose(FailureCause::Stuck);
        recorder.SetTimeEndLimit(std::max(spot.came - toChoose, earliest));
        game.StartCrashHandlingProcess(CrashContext::EndAreaCrash, 0, FailureCause::Stuck);
    }

    Haunt spot{.size = 5};                ///< between two houses one can go to and fro without getting out
    Haunt corner{.size = 10};             ///< on the way out he may touch more than what held him
    int way = 0;                          ///< in which he pushes
    float pushed = 0;                     ///< seconds, that way
    float lying = 0, ahead = 0, back = 0; ///< seconds
    int crashes = 0;                      ///< in that corner
    bool isLastGo = false;
};

const Registered<StuckVehicle> registered;
}
}
