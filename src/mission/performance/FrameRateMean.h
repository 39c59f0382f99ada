#pragma once

namespace Performance
{
/// The mean frame rate since it was last taken.
class FrameRateMean
{
public:
    void Count(float frameSeconds)
    {
        accum += 1 / frameSeconds;
        ++frames;
    }
    bool IsEmpty() const { return frames == 0; }
    /// Of at least one frame.
    float Take()
    {
        const float mean = accum / float(frames);
        *this = {};
        return mean;
    }

private:
    float accum = 0;
    int frames = 0;
};
}
