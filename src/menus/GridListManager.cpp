/*
 * Spreads a list's objects over pages, each a Grid as large as the list's visible area.
 * CreateListElements fetches the objects in name order, fills one grid after another through
 * PageGrid and adds each grid to the list as a single element. ClearList empties and hides the
 * grids but keeps them, so that PageGrid can use them again.
 */
#include "GridListManager.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/Grid.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GridListManager> registered;
}

void GridListManager::Describe(Fields<GridListManager>& fields) { fields.Base<ListManager>().Add<&GridListManager::elementMargin>(); }

std::vector<Handle<SceneObject>> GridListManager::CreateElementsForList()
{
    std::vector<Handle<SceneObject>> children = Object().Children();
    // Stable, so children with equal names keep their order.
    std::ranges::stable_sort(children, NameOrder(), [](const Handle<SceneObject>& child) { return child->Name(); });
    return children;
}

Bounds GridListManager::GetBounds()
{
    // The first bounds found set the cell size for all objects.
    const Handle<BoundsObject> first = FindBelow<BoundsObject>();
    return first ? first->Bounds() : Bounds();
}

Vector2 GridListManager::GetGridSize() { return list->VisibleArea(); }

Grid& GridListManager::PageGrid(std::size_t page, const Bounds& cell)
{
    // Pages have to be asked for in order from 0, as only the one right after the last grid is
    // created.
    if (page == grids.size())
        grids.push_back(World::Current().New<Grid>("grid" + std::to_string(page + 1)));
    Grid& grid = *grids[page];
    grid.Object().SetActive(true);
    grid.Object().SetParent(&Object(), Keep::LocalPose);
    grid.Object().SetLocalPosition({});
    grid.elementMargin = elementMargin;
    grid.SetSize(GetGridSize());
    grid.SetGridCellSize(cell);
    return grid;
}

void GridListManager::CreateListElements()
{
    const std::vector<Handle<SceneObject>> objects = CreateElementsForList();
    const Bounds cell = GetBounds();
    std::size_t next = 0;
    // Ten objects with room for four on a page give pages of 4, 4 and 2. Without objects there is
    // no page at all.
    for (std::size_t page = 0; next < objects.size(); ++page)
    {
        Grid& grid = PageGrid(page, cell);
        // Without room no object would ever be placed, and the loop would not end.
        if (grid.GridCapacity() == 0)
            return Log().Warning("List size too small, set it bigger");
        const Handle<BoundsObject> all = grid.Object().GetOrAdd<BoundsObject>();
        all->boundsMode = BoundsCalculation::BoundsObjects;
        // A grid that is used again still lists the objects of its last filling.
        all->boundsObjects.clear();
        for (int slot = 0; slot < grid.GridCapacity() && next < objects.size(); ++slot, ++next)
        {
            grid.AddElement(objects[next]);
            all->boundsObjects.push_back(objects[next]->FindBelow<BoundsObject>());
        }
        const Handle<ListElement> element = grid.Object().GetOrAdd<ListElement>();
        element->boundsObject = all;
        elements.push_back(element);
    }
}

void GridListManager::ClearList()
{
    for (const Handle<Grid>& grid : grids)
    {
        grid->Clear();
        // A shorter list later leaves its surplus pages hidden, since PageGrid shows only those it
        // hands out.
        grid->Object().SetActive(false);
    }
    ListManager::ClearList();
}
}
