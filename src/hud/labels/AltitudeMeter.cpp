#include "AltitudeMeter.h"

#include "engine/sprite/TextSprite.h"
#include "flight/FlightSimulator.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AltitudeMeter> registered;
}

void AltitudeMeter::OnUpdate()
{
    const Handle<FlightManager> flight = FlightManager::Instance();
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    const float height = flight && flight->flightSim ? flight->flightSim->Altitude() : vehicle->Position().y;
    value->SetText(std::to_string(int(std::max(height, 0.0f))));
}
}
