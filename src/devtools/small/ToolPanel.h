#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace Testing::Small
{
/// Base of tools on the screen. Their rows are laid out downwards from a corner.
class ToolPanel : public engine::Component
{
public:
    static constexpr int depth = 3; ///< behind the testers' screens

    engine::Vector2 corner; ///< the upper left one, in fractions of the screen

    static void Describe(engine::Fields<ToolPanel>& fields);

protected:
    void OnGui() override;
    virtual void Draw() = 0;
    /// Returns the next row. Sizes are fractions of the screen.
    engine::Rect Row(float width, float height);

private:
    float nextRow = 0; ///< pixels
};
}
