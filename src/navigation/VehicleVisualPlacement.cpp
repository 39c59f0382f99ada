#include "VehicleVisualPlacement.h"

#include "FrameVisual.h"
#include "core/game/GameManager.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleVisualPlacement> registered;
}

void VehicleVisualPlacement::Describe(Fields<VehicleVisualPlacement>& fields)
{
    fields.Base<PlacementOutline>()
        .Add<&VehicleVisualPlacement::frame, &VehicleVisualPlacement::arrowDown, &VehicleVisualPlacement::cabinTag,
             &VehicleVisualPlacement::trailerTag, &VehicleVisualPlacement::placementColliderScale>();
}

void VehicleVisualPlacement::SetupPlacement()
{
    if (arrowDown)
        arrowDownInstance = arrowDown->Copy({.parent = &Object(), .active = false});
    PlacementOutline::SetupPlacement();
}

void VehicleVisualPlacement::CreateOutline()
{
    if (!frame)
        return;
    const Handle<SceneObject> made = frame->Copy({.name = "OutlineFrame"});
    made->Get<FrameVisual>()->SetSize(GameManager::Instance()->VehicleSize.totalBounds.extents * 2.2f);
    made->SetPose(Position(), Rotation());
    made->SetParent(&Object());
}

void VehicleVisualPlacement::CreateTriggers()
{
    const Gameplay::VehicleSize& size = GameManager::Instance()->VehicleSize;
    CreateTrigger(*cabOutline, size.cabBounds, cabinTag);
    for (std::size_t i = 0; i < trailerOutlines.size(); ++i)
        CreateTrigger(*trailerOutlines[i], size.trailersBounds[i], trailerTag);
}

void VehicleVisualPlacement::CreateTrigger(SceneObject& outline, const Bounds& bounds, const std::string& tag)
{
    const Vector3 size = Scale(bounds.extents * 2, placementColliderScale);
    CreatePlacementTrigger(outline, size, bounds.center + Vector3::Up() * (size.y / 3), tag);
}

void VehicleVisualPlacement::ResetVisuals()
{
    if (arrowDownInstance)
        arrowDownInstance->SetActive(false);
    PlacementOutline::ResetVisuals();
}

void VehicleVisualPlacement::HandleWaypointVisited()
{
    if (!arrowDownInstance || !IsRouteDone())
        return;
    ShowArea(true);
    arrowDownInstance->SetActive(true);
}
}
