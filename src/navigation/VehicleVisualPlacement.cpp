/*
 * Marks where a vehicle has to stand with a frame sized to it, and shows an arrow once the route
 * is done. SetupPlacement makes the arrow, inactive, before the base class does its setup;
 * HandleWaypointVisited shows it later, and ResetVisuals hides it again. Frame and arrow are both
 * optional, but the triggers don't depend on them.
 */
#include "VehicleVisualPlacement.h"

#include "FrameVisual.h"
#include "LayOnGround.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"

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
    const Bounds& total = GameManager::Instance()->VehicleSize.totalBounds;
    // 2.2 half sizes make the frame a tenth larger than the vehicle: 2.75 m for a width of 2.5.
    made->Get<FrameVisual>()->SetSize(total.extents * 2.2f);
    made->SetPose(Position() + Rotation() * Vector3{total.center.x, 0, total.center.z}, Rotation());
    LayOnGround(*made, total.extents * 2);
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
    const Vector3 place{outline.LocalPosition().x, 0, outline.LocalPosition().z};
    // Raises the trigger's centre by a third of its scaled height, so by 1 m for a height of 3.
    CreatePlacementTrigger(outline, size, bounds.center - place + Vector3::Up() * (size.y / 3), tag);
}

void VehicleVisualPlacement::ResetVisuals()
{
    if (arrowDownInstance)
        arrowDownInstance->SetActive(false);
    PlacementOutline::ResetVisuals();
}

void VehicleVisualPlacement::HandleWaypointVisited()
{
    // Visits before the end of the route change nothing here.
    if (!arrowDownInstance || !IsRouteDone())
        return;
    ShowArea(true);
    arrowDownInstance->SetActive(true);
}
}
