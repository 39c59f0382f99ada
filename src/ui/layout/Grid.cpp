/*
 * Turns a rectangle and a cell size into columns, rows and a first slot, and hands out slots in
 * the order elements are added. Both sizes have to be known before AddElement can place anything,
 * because the capacity is zero until then.
 */
#include "Grid.h"

#include "BoundsObject.h"
#include "engine/data/Log.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<Grid> registered;

int CellsWithin(float length, float cell) { return cell > 0 ? std::max(0, int(length / cell)) : 0; }
}

void Grid::Describe(engine::Fields<Grid>& fields) { fields.Add<&Grid::elementMargin, &Grid::depthElementOffset>(); }

void Grid::SetSize(engine::Vector2 value) { SetGridBounds(engine::Bounds::FromSize(Position(), {value.x, value.y, 0})); }

void Grid::SetGridBounds(const engine::Bounds& value)
{
    gridMaxBounds = value;
    CalculateSlots();
}

void Grid::SetGridCellSize(const engine::Bounds& value)
{
    gridCellSize = value;
    CalculateSlots();
}

void Grid::CalculateSlots()
{
    if (gridCellSize.IsEmpty())
        return;
    const engine::Vector2 size = Size();
    cell = engine::Vector2{gridCellSize.Size().x, gridCellSize.Size().y} + elementMargin;
    // Whole cells only: a width of 10 with cells of 3 gives 3 columns.
    columns = CellsWithin(size.x, cell.x);
    rows = CellsWithin(size.y, cell.y);
    if (GridCapacity() == 0)
        return;
    // Spreads the leftover evenly, so those 3 columns become 3.33 wide and fill the width.
    cell = {size.x / float(columns), size.y / float(rows)};
    firstSlot = {gridMaxBounds.Min().x + cell.x / 2, gridMaxBounds.Max().y - cell.y / 2, gridMaxBounds.center.z + depthElementOffset};
}

void Grid::OnUpdate()
{
    const engine::Vector3 position = Position();
    if (position == lastPosition)
        return;
    lastPosition = position;
    // Recentres the slots for elements added later; those already added aren't repositioned here.
    SetSize(Size());
}

bool Grid::AddElement(engine::Handle<engine::SceneObject> boundsObject)
{
    const int index = int(boundElements.size());
    if (index >= GridCapacity())
    {
        engine::Log().Info(Object().Name() + " ?????? OVER CAPACITY");
        return true;
    }
    boundElements.push_back(boundsObject);
    boundsObject->SetParent(&Object());
    // With 3 columns, index 4 goes to column 1, row 1.
    boundsObject->SetPosition(Slot(index % columns, index / columns) + boundsObject->Get<BoundsObject>()->TransformOffset());
    return true;
}
}
