#pragma once

#include <optional>

namespace Trevalo
{
/// How far the outside camera may go. Each place that narrows it has limits of its own, and takes them back by emptying them.
struct CameraLimits
{
    std::optional<float> pitchAngleMin; ///< degrees
    std::optional<float> pitchAngleMax;
    std::optional<float> distanceMin; ///< metres
    std::optional<float> distanceMax;
};
}
