#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
enum class BarOrientation
{
    LeftToRight = 0,
    RightToLeft = 1,
};
void Describe(engine::Names<BarOrientation>& names);

/// A row of identical pictures that shows its value by how many are visible.
class ElementsBar : public engine::Component
{
public:
    static constexpr int updateOrder = -1; ///< early, so that the elements exist when others set the value in OnStart

    /// Relative to the bar's position, in world units.
    struct Area
    {
        engine::Vector3 center;
        engine::Vector3 extents; ///< half the size
        static void Describe(engine::Fields<Area>& fields);
    };

    BarOrientation orientation = BarOrientation::LeftToRight;
    int elementCount = 0;                                      ///< pictures to create from the first one, if `elements` is empty
    Area bounds;                                               ///< area over which these are spread
    std::vector<engine::Handle<engine::SpritePlane>> elements; ///< along the bar

    engine::Event<float> ValueChange; ///< raised at every SetValue

    static void Describe(engine::Fields<ElementsBar>& fields);

    float Value() const { return val; } ///< 0 to 1
    void SetValue(float value);
    /// Number of visible elements; halves are rounded to even.
    int ValueInt() const;
    void SetValueInt(int value);

    int GetAxis() const { return 0; }
    int GetDirection() const { return orientation == BarOrientation::LeftToRight ? 1 : -1; }

protected:
    void OnStart() override;

private:
    void MatchElementCount();
    void PlaceElements();

    float val = 0;
};
}
