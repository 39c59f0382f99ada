#include "BusStop.h"
#include "engine/animation/Animator.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// A passenger who gets off at the parent bus stop, and walks from the back of the vehicle to this object's position.
class Passenger : public Component
{
public:
    Handle<Animator> person;
    float delay = 1;     ///< seconds after the doors open
    float pace = 1.3f;   ///< metres per second
    float behind = 3.7f; ///< metres behind the vehicle's middle

    static void Describe(Fields<Passenger>& fields)
    {
        fields.Add<&Passenger::person, &Passenger::delay, &Passenger::pace, &Passenger::behind>();
    }

protected:
    void OnStart() override
    {
        stop = FindAbove<BusStop>();
        person->Object().SetActive(false);
    }
    void OnUpdate() override
    {
        const float now = GameManager::Instance()->ElapsedTime; // which a rewind turns back
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (vehicle && !stop->IsVisited && !GameStateRecorder::IsTurningBack()) // the player may move forward again, past the visit
        {
            visited = now;
            door = vehicle->Position() - vehicle->Object().Forward() * behind;
        }
        const float since = now - visited;
        person->Object().SetActive(stop->IsVisited && since >= delay);
        if (!person->Object().IsActive())
            return;
        const Vector3 way = Position() - door;
        const float walked = (since - delay) * pace;
        const bool isWalking = walked < Length(way);
        person->SetBool("Move", isWalking);
        person->Object().SetPosition(isWalking ? door + Normalized(way) * walked : Position());
        person->Object().SetRotation(Quaternion::Look({way.x, 0, way.z}));
    }

private:
    Handle<BusStop> stop;
    Vector3 door;
    float visited = 0; ///< mission time of the arrival at the stop
};

const Registered<Passenger> registered;
}
}
