#include "engine/object/Component.h"
#include "flight/FlightManager.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Whoever lies on his side or on his roof turns back time: no key gets him on his wheels again.
class ToppledVehicle : public Component
{
public:
    float patience = 1.5f; ///< seconds; he may still tip back

    static void Describe(Fields<ToppledVehicle>& fields) { fields.Add<&ToppledVehicle::patience>(); }

protected:
    void OnUpdate() override
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        GameManager& game = *GameManager::Instance();
        const Handle<FlightManager> flight = FlightManager::Instance();
        const bool comesBack = flight && flight->aircraft && flight->aircraft->IsCrashed(); // by itself
        const bool lies = vehicle && !comesBack && game.GameState() == GameState::Playing && !GameStateRecorder::IsTurningBack() &&
                          vehicle->Object().Up().y < 0.5f && vehicle->Velocity() < 1;
        lying = lies ? lying + GameTime().Delta() : 0;
        if (lying <= patience)
            return;
        lying = 0; // a crash that is forgiven comes again, but not with every picture
        game.CallCrashHandling(CrashContext::StuckCrash, vehicle->Position());
    }

private:
    float lying = 0; ///< seconds
};

const Registered<ToppledVehicle> registered;
}
}
