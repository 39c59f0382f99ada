/*
 * Three components that fill the Grid on their object when the scene starts: with a list set in
 * the scene, with the elements below by name, or with those in a configured order. Each sets the
 * cell size from the first element, then the extent of the grid, and adds the elements last.
 */
#include "PlaceOnGrid.h"

#include "engine/data/Text.h"
#include "engine/sprite/HitBox.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/Grid.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<PlaceBoundsObjectsOnGrid> registered;
const engine::Registered<PlaceChildrenOnGrid> registeredChildren;
const engine::Registered<PlaceChildrenReorderedOnGrid> registeredReordered;

using Elements = std::vector<engine::Handle<BoundsObject>>;

void SortByName(Elements& elements)
{
    std::ranges::stable_sort(elements, engine::NameOrder(),
                             [](const auto& element) -> const std::string& { return element->Object().Name(); });
}

/// `order` counts from 1. It is ignored if an element is missing from it.
void Reorder(Elements& elements, const std::vector<int>& order)
{
    // Numbers out of range and repeated ones are skipped. With three elements, {3, 1, 2} puts the
    // third first, and {3, 9, 1, 2} does the same; {3, 3, 1} collects only two, so the old order
    // stays.
    Elements reordered;
    for (const int number : order)
        if (number >= 1 && number <= int(elements.size()) && std::ranges::find(reordered, elements[number - 1]) == reordered.end())
            reordered.push_back(elements[number - 1]);
    if (reordered.size() == elements.size())
        elements = std::move(reordered);
}

void AddAll(Grid& grid, const Elements& elements)
{
    // Inactive elements are not added and so take no cell.
    for (const engine::Handle<BoundsObject>& element : elements)
        if (element && element->Object().IsActive())
            grid.AddElement(&element->Object());
}

/// The first element sets the size of a cell.
void Fill(Grid& grid, engine::Vector2 size, const Elements& elements)
{
    // Needs a first element, which the callers check. It sets the cell size even if it is inactive
    // and not added itself.
    grid.SetGridCellSize(elements.front()->Bounds());
    grid.SetSize(size);
    AddAll(grid, elements);
}
}

void PlaceBoundsObjectsOnGrid::Describe(engine::Fields<PlaceBoundsObjectsOnGrid>& fields)
{
    fields.Add<&PlaceBoundsObjectsOnGrid::boundsSize, &PlaceBoundsObjectsOnGrid::boundsObjects>();
}

void PlaceBoundsObjectsOnGrid::OnStart()
{
    if (!boundsObjects.empty() && boundsObjects.front())
        Fill(*Get<Grid>(), {boundsSize.x, boundsSize.y}, boundsObjects);
}

void PlaceChildrenOnGrid::OnStart()
{
    Elements elements = FindAllBelow<BoundsObject>();
    if (elements.empty())
        return;
    SortByName(elements);
    // The extent comes from the hit box in world units, so the object needs a HitBox beside its
    // Grid.
    const engine::Vector3 size = Get<engine::HitBox>()->WorldBounds().Size();
    Fill(*Get<Grid>(), {size.x, size.y}, elements);
}

void PlaceChildrenReorderedOnGrid::OnStart()
{
    // The order is a remote parameter, so placing waits until the application is initialized.
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { Place(); });
}

void PlaceChildrenReorderedOnGrid::Place()
{
    const engine::Handle<BoundsObject> own = Get<BoundsObject>();
    Elements elements = FindAllBelow<BoundsObject>();
    // The object's own bounds are the frame of the grid and must not become one of its elements.
    std::erase(elements, own);
    if (elements.empty())
        return;
    // The configured numbers refer to positions in the order by name, so sorting comes before
    // reordering.
    SortByName(elements);
    // Without a configured order the list is empty, and Reorder keeps the order by name.
    Reorder(elements, HubrexUtil::GetRemoteParamIntArray(RemoteParamName::GAME_MODE_BUTTONS_ORDER).value_or(std::vector<int>()));
    const engine::Handle<Grid> grid = Get<Grid>();
    grid->SetGridCellSize(elements.front()->Bounds());
    grid->SetGridBounds(own->Bounds());
    AddAll(*grid, elements);
}
}
