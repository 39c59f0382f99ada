#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class BoundsObject;

/// Fills the grid on its object with the listed elements when it starts.
class PlaceBoundsObjectsOnGrid : public engine::Component
{
public:
    engine::Vector3 boundsSize; ///< of the grid
    std::vector<engine::Handle<BoundsObject>> boundsObjects;

    static void Describe(engine::Fields<PlaceBoundsObjectsOnGrid>& fields);

protected:
    void OnStart() override;
};

/// Fills the grid on its object with all elements below it, by name, when it starts.
class PlaceChildrenOnGrid : public engine::Component
{
protected:
    void OnStart() override;
};

/// The same in an order that the configuration can set, with the grid fitted to its own bounds. Used for the buttons of the game modes.
class PlaceChildrenReorderedOnGrid : public engine::Component
{
protected:
    void OnStart() override;

private:
    void Place();
};
}
