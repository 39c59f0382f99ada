#pragma once

#include "ToolPanel.h"

#include <array>

namespace Testing::Small
{
/// The last 30 values of a measured time, in seconds.
struct FrameTimes
{
    std::array<float, 30> intervalsEnds{};
    std::size_t index = 0; ///< of the next one

    void Add(float seconds);
    float Average() const;
    float Last() const { return intervalsEnds[(index + intervalsEnds.size() - 1) % intervalsEnds.size()]; }
};

/// Shows how long the camera above it takes to draw.
class RenderTimeInMs : public ToolPanel
{
public:
    static void Describe(engine::Fields<RenderTimeInMs>& fields) { fields.Base<ToolPanel>(); }

protected:
    void OnCreate() override;
    void Draw() override { DrawBox(2, 4); }
    /// Green up to the first limit in milliseconds, yellow up to the second one.
    void DrawBox(float good, float bearable);

private:
    FrameTimes times;
    double intervalStart = 0;
};
}
