/*
 * Fills the Grid on the same object at start, either with listed elements in their given order or
 * with those found below it, sorted by name. Both ways share Fill, which skips inactive elements.
 */
#include "PlaceOnGrid.h"

#include "BoundsObject.h"
#include "Grid.h"
#include "engine/data/Text.h"
#include "engine/sprite/HitBox.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<PlaceBoundsObjectsOnGrid> registered;
const engine::Registered<PlaceChildrenOnGrid> registeredChildren;

/// The first one gives the size of a cell.
void Fill(Grid& grid, engine::Vector2 size, const std::vector<engine::Handle<BoundsObject>>& elements)
{
    // Both sizes must be set before the loop, since a grid without capacity takes no elements. The
    // first element must not be null.
    grid.SetGridCellSize(elements.front()->Bounds());
    grid.SetSize(size);
    for (const engine::Handle<BoundsObject>& element : elements)
        if (element && element->Object().IsActive())
            grid.AddElement(&element->Object());
}
}

void PlaceBoundsObjectsOnGrid::Describe(engine::Fields<PlaceBoundsObjectsOnGrid>& fields)
{
    fields.Add("boundsSize", &PlaceBoundsObjectsOnGrid::boundsSize).Add("boundsObjects", &PlaceBoundsObjectsOnGrid::boundsObjects);
}

void PlaceBoundsObjectsOnGrid::OnStart()
{
    if (!boundsObjects.empty() && boundsObjects.front())
        Fill(*Get<Grid>(), {boundsSize.x, boundsSize.y}, boundsObjects);
}

void PlaceChildrenOnGrid::OnStart()
{
    std::vector<engine::Handle<BoundsObject>> elements = FindAllBelow<BoundsObject>();
    if (elements.empty())
        return;
    // Sorting also decides which element sets the cell size. Elements that compare equal stay in
    // the order they were found.
    std::ranges::stable_sort(elements, engine::NameOrder(), [](const auto& element) -> const std::string& { return element->Object().Name(); });
    const engine::Vector3 size = Get<engine::HitBox>()->WorldBounds().Size();
    Fill(*Get<Grid>(), {size.x, size.y}, elements);
}
}
