#pragma once

#include "engine/math/Quaternion.h"

namespace Trevalo
{
/// Path of a person who leaps: an arc, facing ahead at first and then turning to the final rotation.
struct Leap
{
    static constexpr float seconds = 0.9f; ///< duration of a person's leap

    engine::Vector3 from, to;
    engine::Quaternion looks;  ///< final rotation
    float rise = 1.4f;         ///< metres above the straight line, at least
    float risePerMetre = 0.3f; ///< added for each metre, or a long leap would look like gliding
    float turns = 0.75f;       ///< fraction of the leap, from 0 to 1, after which the person turns; takes another quarter

    // `part`: fraction of the leap, from 0 to 1.
    engine::Vector3 PlaceAt(float part) const;
    engine::Quaternion TurnAt(float part) const;
};
}
