#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace Trevalo
{
/// Ring buffer of an object's last frames, each with its time and a fixed number of bytes.
class FrameRing
{
public:
    /// Where a time lies among the frames.
    struct Place
    {
        std::span<const std::byte> frame; ///< the last one up to this time, otherwise the oldest; empty if there are no frames
        std::span<const std::byte> next;  ///< empty when there is nothing to interpolate to
        float progress = 0;               ///< from frame to next, 0 to 1
    };

    FrameRing() = default;
    FrameRing(int frames, std::size_t frameSize) : size(frameSize), times(frames), bytes(frames * frameSize) {}

    /// `begins`: no interpolation from the frame before.
    std::span<std::byte> Add(float time, bool begins);
    Place Find(float time) const;
    void RemoveToTime(float time);
    void Clear() { count = 0; }
    int Count() const { return count; }
    int Capacity() const { return int(times.size()); }
    float LastTime() const { return count > 0 ? At(count - 1).time : -1; }

private:
    struct Stamp
    {
        float time = -1;
        bool begins = false;
    };
    int Slot(int index) const { return (oldest + index) % Capacity(); }
    const Stamp& At(int index) const { return times[Slot(index)]; }
    std::span<const std::byte> Bytes(int index) const { return {bytes.data() + Slot(index) * size, size}; }
    int Until(float time) const;

    std::size_t size = 0;
    std::vector<Stamp> times;
    std::vector<std::byte> bytes;
    int oldest = 0;
    int count = 0;
};
}
