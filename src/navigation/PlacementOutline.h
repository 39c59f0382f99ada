#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Template;
}

namespace Trevalo
{
class WaypointVisual;

/// Base of what shows on the ground how the player's vehicle must stand: its outline, an arrow that glides along it, an area
/// that lights up when the route is done, and the zones by which the parking is judged. Built once a vehicle is there.
class PlacementOutline : public engine::Component
{
public:
    std::shared_ptr<engine::Template> pointer;         ///< the arrow
    std::shared_ptr<engine::Template> stretchableArea; ///< a WaypointVisual
    float defaultOutlineWidth = 0.5f;                  ///< metres

    static void Describe(engine::Fields<PlacementOutline>& fields);

    /// None of them before there is a vehicle.
    const engine::Handle<engine::SceneObject>& VehiclePlacement() const { return vehiclePlacement; }
    const engine::Handle<engine::SceneObject>& CabOutline() const { return cabOutline; }
    const std::vector<engine::Handle<engine::SceneObject>>& TrailerOutlines() const { return trailerOutlines; }

protected:
    void OnCreate() override;

    virtual void SetupPlacement();
    virtual void HandleWaypointVisited();
    virtual void ResetVisuals();
    void ShowArea(bool shown);

    /// Marks where a part of the vehicle has to be, in the frame of the vehicle's own root.
    void CreatePlacementTrigger(engine::SceneObject& outline, const engine::Vector3& size, const engine::Vector3& center,
                                const std::string& tag);
    /// What a derived class draws, while the whole still stands at the origin.
    virtual void CreateOutline() = 0;
    virtual void CreateTriggers() = 0;
    static bool IsRouteDone();

    engine::Handle<engine::SceneObject> vehiclePlacement; ///< the root of all this
    engine::Handle<engine::SceneObject> cabOutline;
    std::vector<engine::Handle<engine::SceneObject>> trailerOutlines;
    engine::Handle<WaypointVisual> stretchableAreaInstance;

private:
    engine::Routine MoveArrow(engine::Handle<engine::SceneObject> arrow, engine::Vector3 start, float length);
};
}
