#pragma once

namespace Performance
{
/// The mean frame rate since the last Take().
class FrameRateMean
{
public:
    void Count(float frameSeconds)
    {
        accum += 1 / frameSeconds;
        ++frames;
    }
    bool IsEmpty() const { return frames == 0; }
    /// Needs at least one counted frame.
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
