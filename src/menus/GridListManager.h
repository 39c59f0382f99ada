#pragma once

#include "ListManager.h"
#include "engine/math/Bounds.h"

namespace Trevalo
{
class Grid;

/// Lays its elements out in grids, one a page of the list. Derived managers say what the elements are.
class GridListManager : public ListManager
{
public:
    engine::Vector2 elementMargin;

    static void Describe(engine::Fields<GridListManager>& fields);

    void CreateListElements() override;
    void ClearList() override;
    /// Each has a BoundsObject.
    virtual std::vector<engine::Handle<engine::SceneObject>> CreateElementsForList();
    /// Of one cell.
    virtual engine::Bounds GetBounds();
    /// Of one page.
    virtual engine::Vector2 GetGridSize();

protected:
    std::vector<engine::Handle<Grid>> grids; ///< used again after the list was cleared

private:
    Grid& PageGrid(std::size_t page, const engine::Bounds& cell);
};
}
