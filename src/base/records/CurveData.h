#pragma once

#include "engine/data/Array.h"
#include "engine/math/Vector3.h"
#include "engine/object/Fields.h"

/// The two control points of a curve in the traffic's roads.
struct CurveData
{
    engine::Vector3 p1;
    engine::Vector3 p2;

    static void Describe(engine::Fields<CurveData>& fields) { fields.Add<&CurveData::p1, &CurveData::p2>(); }

    /// As files hold it: three numbers for each point.
    using Serializable = engine::Array<engine::Array<float>>;
    Serializable GetSerializable() const { return {{p1.x, p1.y, p1.z}, {p2.x, p2.y, p2.z}}; }
    /// Damaged data change nothing.
    void SetFromSerializable(const Serializable& data)
    {
        if (data.size() < 2 || data[0].size() < 3 || data[1].size() < 3)
            return;
        p1 = {data[0][0], data[0][1], data[0][2]};
        p2 = {data[1][0], data[1][1], data[1][2]};
    }

    bool operator==(const CurveData& o) const { return Near(p1, o.p1) && Near(p2, o.p2); }
};
