#pragma once

#include "ListManager.h"
#include "engine/math/Bounds.h"

namespace Trevalo
{
class Grid;

/// Lays its elements out in grids, one for each page of the list. Derived classes provide the elements.
class GridListManager : public ListManager
{
public:
    engine::Vector2 elementMargin;

    static void Describe(engine::Fields<GridListManager>& fields);

    void CreateListElements() override;
    void ClearList() override;
    /// Each has a BoundsObject.
    virtual std::vector<engine::Handle<engine::SceneObject>> CreateElementsForList();
    /// Bounds of one cell.
    virtual engine::Bounds GetBounds();
    /// Size of one page.
    virtual engine::Vector2 GetGridSize();

protected:
    std::vector<engine::Handle<Grid>> grids; ///< used again after the list was cleared

private:
    Grid& PageGrid(std::size_t page, const engine::Bounds& cell);
};
}
