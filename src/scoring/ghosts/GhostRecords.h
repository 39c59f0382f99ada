#pragma once

#include "engine/data/Array.h"
#include "engine/math/Quaternion.h"
#include "engine/object/Fields.h"

#include <memory>

namespace NorvelGhost
{
/// Position and rotation of a vehicle at one moment of a run, as stored in files.
struct GhostRecord
{
    float BodyPosition_x = 0;
    float BodyPosition_y = 0;
    float BodyPosition_z = 0;
    float BodyRotation_x = 0;
    float BodyRotation_y = 0;
    float BodyRotation_z = 0;
    float BodyRotation_w = 0;
    // One front wheel and one rear wheel.
    engine::Array<float> WheelsRotations_x{0};
    engine::Array<float> WheelsRotations_y{0};
    engine::Array<float> WheelsRotations_z{0};
    engine::Array<float> WheelsRotations_w{0};
    float FrameTime = 0; ///< seconds of the mission

    static void Describe(engine::Fields<GhostRecord>& fields);

    GhostRecord() = default;
    GhostRecord(const engine::Vector3& bodyPosition, const engine::Quaternion& bodyRotation, float frameTime);

    engine::Vector3 Position() const { return {BodyPosition_x, BodyPosition_y, BodyPosition_z}; }
    engine::Quaternion Rotation() const { return {BodyRotation_x, BodyRotation_y, BodyRotation_z, BodyRotation_w}; }
    void AddWheel(const engine::Quaternion& rotation);
    /// None when the file's data for this wheel is incomplete or damaged.
    std::optional<engine::Quaternion> Wheel(std::size_t index) const;
};

/// A recorded run.
struct GhostRecordsTable
{
    using Records = engine::Array<std::shared_ptr<GhostRecord>>;

    Records Data; ///< in order of time
    int Count = 0;
    float Time = 0; ///< seconds that the run took

    static void Describe(engine::Fields<GhostRecordsTable>& fields);

    GhostRecordsTable() = default;
    GhostRecordsTable(int count, const Records& data, float time = 0);

    /// The first `Count` records. None when one of them is damaged, or they are out of order.
    Records Playable() const;
};
}
