/*
 * Declares a vehicle's outline that is drawn as one frame, with separate triggers for the cab and
 * for each trailer.
 */
#pragma once

#include "PlacementOutline.h"

namespace Trevalo
{
class FrameVisual;

/// The outline as a frame, with an arrow above it once the route is done.
class VehicleVisualPlacement : public PlacementOutline
{
public:
    std::shared_ptr<engine::Template> frame;
    std::shared_ptr<engine::Template> arrowDown;
    std::string cabinTag = "TruckPlacement";
    std::string trailerTag = "TrailerPlacement";
    // Factors for the size of the triggers along each axis; 1 keeps the size of the bounds.
    engine::Vector3 placementColliderScale{1, 1, 1};

    static void Describe(engine::Fields<VehicleVisualPlacement>& fields);

protected:
    void CreateOutline() override;
    void CreateTriggers() override;
    void SetupPlacement() override;
    void HandleWaypointVisited() override;
    void ResetVisuals() override;

private:
    void CreateTrigger(engine::SceneObject& outline, const engine::Bounds& bounds, const std::string& tag);

    // Empty if there is no arrowDown template; otherwise inactive until the route is done.
    engine::Handle<engine::SceneObject> arrowDownInstance;
};
}
