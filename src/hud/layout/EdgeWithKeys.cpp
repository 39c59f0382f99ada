/*
 * Chooses between the panel's own edge and the alternative one, and pins the panel again whenever
 * the steering arrangement or the screen size changes.
 */
#include "EdgeWithKeys.h"

#include "PanelScaler.h"
#include "controls/SteeringOptionsManager.h"
#include "ui/layout/ScreenChangeHandler.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EdgeWithKeys> registered;
}

void EdgeWithKeys::Describe(Fields<EdgeWithKeys>& fields) { fields.Add<&EdgeWithKeys::edge, &EdgeWithKeys::margin>(); }

// The panel's original values must be stored before the first Move, which overwrites them.
void EdgeWithKeys::OnStart()
{
    ownEdge = Get<PanelScaler>()->HookPanelTo;
    ownMargin = Get<PanelScaler>()->Margin;
    ownPlace = Position().x;
    On(SteeringOptionsManager::Instance()->ArrangementShown, &EdgeWithKeys::Move);
    On(ScreenChangeHandler::ScreenSizeChanged, &EdgeWithKeys::Move);
    Move();
}

void EdgeWithKeys::Move()
{
    Vector3 place = Position();
    // Going back to the original x first makes each call start from the same place, whichever edge
    // the panel was pinned to before.
    place.x = ownPlace;
    Object().SetPosition(place);
    PanelScaler& panel = *Get<PanelScaler>();
    const SteeringOptionsManager& steering = *SteeringOptionsManager::Instance();
    // The person to find with binoculars is on the left, where the panel would hide them.
    const bool searches = steering.CurrentSteeringSetup() && steering.CurrentSteeringSetup()->setupName == SteeringSetupName::Binoculars;
    const bool hasRoom = steering.ShowsKeys() && !searches;
    panel.HookPanelTo = hasRoom ? edge : ownEdge;
    // The panel's own margin also serves at the other edge if none is set.
    panel.Margin = hasRoom && margin != Vector2() ? margin : ownMargin;
    panel.PinPanel();
}
}
