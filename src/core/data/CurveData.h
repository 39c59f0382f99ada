#pragma once

#include "engine/math/Vector3.h"

/// The two control points of a curve in the traffic's roads.
struct CurveData
{
    engine::Vector3 p1;
    engine::Vector3 p2;

    bool operator==(const CurveData& o) const { return Near(p1, o.p1) && Near(p2, o.p2); }
};
