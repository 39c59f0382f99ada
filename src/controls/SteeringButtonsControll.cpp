/*
 * Loads the stored hand and type whenever the options manager reports a new setup, and stores each
 * later choice under a key made of the preference's name and the setup's name. The setters save
 * the value, pass it to the manager and then tell the listeners.
 */
#include "SteeringButtonsControll.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "engine/object/World.h"
#include "flight/FlightManager.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<SteeringButtonsControll> registered;
}

Handle<SteeringButtonsControll> SteeringButtonsControll::Instance() { return World::Current().Find<SteeringButtonsControll>(); }

void SteeringButtonsControll::OnCreate() { On(SteeringOptionsManager::Instance()->SteeringSetupSet, &SteeringButtonsControll::Init); }

std::string SteeringButtonsControll::PrefKeyOfSetup(const std::string& name)
{
    const Handle<SteeringOptionsManager> manager = SteeringOptionsManager::Instance();
    // Without a manager, the car's key stands in for all setups; PrefKeysOfAllSetups covers it
    // when such a choice is written.
    if (!manager)
        return name + NameOf(SteeringSetupName::Car);
    const auto* setup = manager->CurrentSteeringSetup();
    return setup ? name + NameOf(setup->setupName) : "";
}

std::vector<std::string> SteeringButtonsControll::PrefKeysOfAllSetups(const std::string& name)
{
    std::vector<std::string> keys;
    for (const EnumNames::Entry& setup : NamesOf<SteeringSetupName>().Entries())
        keys.push_back(name + std::string(setup.name));
    return keys;
}

bool SteeringButtonsControll::CountsForAllSetups()
{
    const Handle<SteeringOptionsManager> manager = SteeringOptionsManager::Instance();
    const auto* setup = manager ? manager->CurrentSteeringSetup() : nullptr;
    return !manager || (setup && setup->setupName == SteeringSetupName::Binoculars);
}

std::string SteeringButtonsControll::SteeringHandPrefKey() { return PrefKeyOfSetup(NameOf(PrefNamesInt::SteeringHand)); }

std::string SteeringButtonsControll::SteeringTypePrefKey() { return PrefKeyOfSetup(NameOf(PrefNamesInt::SteeringType)); }

// Needs a current setup, which is why it runs on SteeringSetupSet and not at creation.
void SteeringButtonsControll::Init()
{
    const auto& setup = *SteeringOptionsManager::Instance()->CurrentSteeringSetup();
    const int hand = RemotePrefsAgent::GetInt(SteeringHandPrefKey(), int(setup.defaultHand));
    const int type = RemotePrefsAgent::GetInt(SteeringTypePrefKey(), setup.defaultType);
    // Through the setters, so a default is stored as if chosen, and the Changed events come before
    // the Set events. Both values are in place by the time either Set event is raised.
    SetSteeringHand(SteeringHand(hand));
    SetSteeringType(type);
    SteeringHandSet.Raise(steeringHand);
    SteeringTypeSet.Raise(steeringType);
}

void SteeringButtonsControll::SetSteeringHand(SteeringHand val)
{
    const std::string key = SteeringHandPrefKey();
    if (key.empty())
        return;
    // Set before the event, because listeners such as SteeringLayoutCommand read Hand() back while
    // handling it.
    steeringHand = val;
    RemotePrefsAgent::SetInt(key, int(val));
    SteeringOptionsManager::Instance()->SetSteeringHand(val);
    SteeringHandChanged.Raise(val);
}

void SteeringButtonsControll::SetSteeringType(int val)
{
    const std::string key = SteeringTypePrefKey();
    if (key.empty())
        return;
    steeringType = val;
    RemotePrefsAgent::SetInt(key, val);
    SteeringOptionsManager::Instance()->SetSteeringType(val);
    SteeringTypeChanged.Raise(val);
    FlightManager::SteeringTypeChanged.Raise(val);
}
}
