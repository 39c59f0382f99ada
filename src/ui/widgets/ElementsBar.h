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

/// A row of equal pictures, of which as many are shown as its value says.
class ElementsBar : public engine::Component
{
public:
    static constexpr int updateOrder = -1; ///< who sets its value at the start finds its elements

    /// Around the bar's place, in world units.
    struct Area
    {
        engine::Vector3 center;
        engine::Vector3 extents; ///< half the size
        static void Describe(engine::Fields<Area>& fields);
    };

    BarOrientation orientation = BarOrientation::LeftToRight;
    int elementCount = 0;                                      ///< copies of the first picture, made when it has no elements
    Area bounds;                                               ///< over which those are spread
    std::vector<engine::Handle<engine::SpritePlane>> elements; ///< along the bar

    engine::Event<float> ValueChange; ///< at every set

    static void Describe(engine::Fields<ElementsBar>& fields);

    float Value() const { return val; } ///< 0 to 1
    void SetValue(float value);
    /// How many are shown; halves go to the even number.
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
