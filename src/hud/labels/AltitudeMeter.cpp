#include "AltitudeMeter.h"

#include "engine/sprite/TextSprite.h"
#include "vehicles/other/air/FlightSimulator.h"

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
    if (flight && flight->flightSim)
        value->SetText(std::to_string(int(std::max(flight->flightSim->Altitude(), 0.0f))));
}
}
