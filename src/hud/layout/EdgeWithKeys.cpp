#include "EdgeWithKeys.h"

#include "PanelScaler.h"
#include "controls/InputManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EdgeWithKeys> registered;
}

void EdgeWithKeys::Describe(Fields<EdgeWithKeys>& fields) { fields.Add("edge", &EdgeWithKeys::edge); }

void EdgeWithKeys::OnStart()
{
    ownEdge = Get<PanelScaler>()->HookPanelTo;
    ownPlace = Position().x;
    On(InputManager::DeviceConnected, &EdgeWithKeys::Move);
    On(InputManager::DeviceDisconnected, &EdgeWithKeys::Move);
    Move();
}

void EdgeWithKeys::Move()
{
    Vector3 place = Position();
    place.x = ownPlace;
    Object().SetPosition(place);
    PanelScaler& panel = *Get<PanelScaler>();
    panel.HookPanelTo = InputManager::ActiveDevice() ? edge : ownEdge;
    panel.PinPanel();
}
}
