#include "EdgeWithKeys.h"

#include "PanelScaler.h"
#include "controls/SteeringOptionsManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EdgeWithKeys> registered;
}

void EdgeWithKeys::Describe(Fields<EdgeWithKeys>& fields) { fields.Add<&EdgeWithKeys::edge>(); }

void EdgeWithKeys::OnStart()
{
    ownEdge = Get<PanelScaler>()->HookPanelTo;
    ownPlace = Position().x;
    On(SteeringOptionsManager::Instance()->ArrangementShown, &EdgeWithKeys::Move);
    Move();
}

void EdgeWithKeys::Move()
{
    Vector3 place = Position();
    place.x = ownPlace;
    Object().SetPosition(place);
    PanelScaler& panel = *Get<PanelScaler>();
    panel.HookPanelTo = SteeringOptionsManager::Instance()->ShowsKeys() ? edge : ownEdge;
    panel.PinPanel();
}
}
