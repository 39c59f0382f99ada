/*
 * Turns a touch on either of two buttons into a flight mode and restores the stored mode at the
 * start. Both paths end in Apply, which hands the mode to the FlightManager, stores it and shows
 * one object of each ON/OFF pair. For casual1 both OFF objects show, and neither button selects
 * it.
 */
#include "SteeringModeSwitch.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "flight/FlightManager.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<SteeringModeSwitch> registered;
constexpr const char* prefName = "GameSteeringFlightMode";

// The stored values differ from FlightSimulatorTypes.
enum StoredMode
{
    storedCasual1 = 0,
    storedPro = 1,
    storedCasual2 = 2,
};
}

void SteeringModeSwitch::Describe(Fields<SteeringModeSwitch>& fields)
{
    fields.Add<&SteeringModeSwitch::ocCas2, &SteeringModeSwitch::ocPro, &SteeringModeSwitch::proModeON, &SteeringModeSwitch::proModeOFF,
               &SteeringModeSwitch::casual_2_ModeON, &SteeringModeSwitch::casual_2_ModeOFF>();
}

void SteeringModeSwitch::OnStart()
{
    using enum FlightSimulatorTypes;
    On(ocCas2->TouchDown, [this] { Apply(casual2); });
    On(ocPro->TouchDown, [this] { Apply(pro); });
    // With nothing stored, casual2 applies. A value other than 0 or 1 ends there too: 7 becomes
    // casual2, and Apply writes 2 back.
    const int stored = RemotePrefsAgent::GetInt(prefName, storedCasual2);
    Apply(stored == storedCasual1 ? casual1 : stored == storedPro ? pro : casual2);
}

void SteeringModeSwitch::Apply(FlightSimulatorTypes mode)
{
    const bool isPro = mode == FlightSimulatorTypes::pro;
    const bool isCasual2 = mode == FlightSimulatorTypes::casual2;
    // Without a FlightManager the choice is still stored and shown.
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->flightSimulatorType = mode;
    RemotePrefsAgent::SetInt(prefName, isPro ? storedPro : isCasual2 ? storedCasual2 : storedCasual1);
    proModeON->SetActive(isPro);
    proModeOFF->SetActive(!isPro);
    casual_2_ModeON->SetActive(isCasual2);
    casual_2_ModeOFF->SetActive(!isCasual2);
}
}
