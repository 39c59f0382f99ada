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

/// Does the same in an order that the configuration may give, and fits the grid to its own bounds. For the buttons of the
/// game's modes.
class PlaceChildrenReorderedOnGrid : public engine::Component
{
protected:
    void OnStart() override;

private:
    void Place();
};
}
