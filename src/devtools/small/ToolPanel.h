#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace Testing::Small
{
/// A tool that lies on the screen. Its rows stand below each other, from its corner down.
class ToolPanel : public engine::Component
{
public:
    static constexpr int depth = 3; ///< behind the testers' screens

    engine::Vector2 corner; ///< the upper left one, in parts of the screen

    static void Describe(engine::Fields<ToolPanel>& fields);

protected:
    void OnGui() override;
    virtual void Draw() = 0;
    /// The next row. Sizes are parts of the screen.
    engine::Rect Row(float width, float height);

private:
    float nextRow = 0; ///< pixels
};
}
