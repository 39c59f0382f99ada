#pragma once

#include "engine/math/Quaternion.h"

namespace Trevalo
{
/// The way of somebody who leaps: an arc on which he looks ahead, and then turns to where he will look.
struct Leap
{
    static constexpr float seconds = 0.9f; ///< that people take

    engine::Vector3 from, to;
    engine::Quaternion looks;  ///< in the end
    float rise = 1.4f;         ///< metres above the straight way, at least
    float risePerMetre = 0.3f; ///< else a long leap would look like gliding
    float turns = 0.75f;       ///< part of the way, from 0 to 1; he turns during the next quarter

    // After that part of the way.
    engine::Vector3 PlaceAt(float part) const;
    engine::Quaternion TurnAt(float part) const;
};
}
