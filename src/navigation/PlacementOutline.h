#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Template;
}

namespace Trevalo
{
class WaypointVisual;

/// Base of the markings that show how the player's vehicle has to be parked: its outline, an arrow that glides along it, an area that
/// lights up when the route is done, and the triggers by which parking is judged. Built once the vehicle exists.
class PlacementOutline : public engine::Component
{
public:
    std::shared_ptr<engine::Template> pointer;         ///< the arrow
    std::shared_ptr<engine::Template> stretchableArea; ///< a WaypointVisual
    float defaultOutlineWidth = 0.5f;                  ///< metres

    static void Describe(engine::Fields<PlacementOutline>& fields);

    /// Null, or empty, until the vehicle exists.
    const engine::Handle<engine::SceneObject>& VehiclePlacement() const { return vehiclePlacement; }
    const engine::Handle<engine::SceneObject>& CabOutline() const { return cabOutline; }
    const std::vector<engine::Handle<engine::SceneObject>>& TrailerOutlines() const { return trailerOutlines; }

protected:
    void OnCreate() override;

    virtual void SetupPlacement();
    virtual void HandleWaypointVisited();
    virtual void ResetVisuals();
    void ShowArea(bool shown);

    /// Adds a trigger where a part of the vehicle has to be, in the local space of the vehicle's root.
    void CreatePlacementTrigger(engine::SceneObject& outline, const engine::Vector3& size, const engine::Vector3& center,
                                const std::string& tag);
    /// Draws the outline, while everything still stands at the origin.
    virtual void CreateOutline() = 0;
    virtual void CreateTriggers() = 0;
    static bool IsRouteDone();

    engine::Handle<engine::SceneObject> vehiclePlacement; ///< root of the other objects
    engine::Handle<engine::SceneObject> cabOutline;
    std::vector<engine::Handle<engine::SceneObject>> trailerOutlines;
    engine::Handle<WaypointVisual> stretchableAreaInstance;

private:
    engine::Routine MoveArrow(engine::Handle<engine::SceneObject> arrow, engine::Vector3 start, float length);
};
}
