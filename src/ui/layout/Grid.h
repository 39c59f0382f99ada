#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Divides a rectangle into equal cells and puts elements into them, row by row from the top left.
class Grid : public engine::Component
{
public:
    engine::Vector2 elementMargin;
    float depthElementOffset = -0.1f;

    static void Describe(engine::Fields<Grid>& fields);

    engine::Vector2 Size() const { return {gridMaxBounds.Size().x, gridMaxBounds.Size().y}; }
    /// Centres the grid on its own position.
    void SetSize(engine::Vector2 value);
    const engine::Bounds& GridBounds() const { return gridMaxBounds; }
    void SetGridBounds(const engine::Bounds& value);
    /// Only its size counts.
    const engine::Bounds& GridCellSize() const { return gridCellSize; }
    void SetGridCellSize(const engine::Bounds& value);

    int GridCapacity() const { return columns * rows; }
    const std::vector<engine::Handle<engine::SceneObject>>& Elements() const { return boundElements; }
    /// The object needs a BoundsObject. A full grid ignores it and logs that.
    bool AddElement(engine::Handle<engine::SceneObject> boundsObject);
    void Clear() { boundElements.clear(); }

protected:
    void OnUpdate() override;

private:
    void CalculateSlots();
    engine::Vector3 Slot(int column, int row) const { return firstSlot + engine::Vector3{cell.x * float(column), -cell.y * float(row), 0}; }

    std::vector<engine::Handle<engine::SceneObject>> boundElements;
    engine::Bounds gridMaxBounds;
    engine::Bounds gridCellSize;
    engine::Vector3 lastPosition;
    engine::Vector3 firstSlot;
    engine::Vector2 cell; ///< including its share of the leftover space
    int columns = 0;
    int rows = 0;
};
}
