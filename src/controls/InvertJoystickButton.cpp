/*
 * Keeps the stored preference, the two pictures and the flight's input mode in step by sending
 * each change through Set. The stored choice is read at the start and whenever a menu opens.
 */
#include "InvertJoystickButton.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "flight/FlightManager.h"
#include "ui/input/ObserverCollider.h"
#include "ui/menus/MenuManager.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<InvertJoystickButton> registered;
constexpr const char* prefName = "invertInput";
constexpr int neverSet = 100;
}

void InvertJoystickButton::Describe(Fields<InvertJoystickButton>& fields)
{
    fields.Add<&InvertJoystickButton::visON, &InvertJoystickButton::visOFF>();
}

void InvertJoystickButton::OnStart()
{
    Check();
    On(Get<ObserverCollider>()->TouchDown, [this] { Set(!isON); });
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        On(flight->InvertInput, [this](bool invert) {
            // Set updates isON before it tells the flight, so an echo of its own change stops
            // here.
            if (invert != isON)
                Set(invert);
        });
    On(MenuManager::Instance().MenuOpen, [this] { Check(); });
}

void InvertJoystickButton::Check()
{
    const int stored = RemotePrefsAgent::GetInt(prefName, neverSet);
    // A missing preference counts as off, and SetOff then stores 0. Values other than 0, 1 and
    // neverSet change nothing.
    if (stored == 0 || stored == neverSet)
        SetOff();
    else if (stored == 1)
        SetOn();
}

void InvertJoystickButton::Set(bool on)
{
    // Stored as 1 or 0, the values that Check looks for.
    RemotePrefsAgent::SetInt(prefName, on);
    isON = on;
    visON->SetActive(on);
    visOFF->SetActive(!on);
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->SetInvertInputMode(on);
}
}
