/*
 * Holds a recorded run in plain numbers that can be serialized, and converts them back to
 * rotations. GhostRecorder fills the records and wraps them in a table; GhostPlayer takes them out
 * through Playable(), which returns either the complete run or nothing. Loaded data may hold
 * anything, so counts and values are checked when they are read.
 */
#include "GhostRecords.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace NorvelGhost
{
namespace
{
/// Whether this is a valid rotation. False for NaN too.
bool IsTurn(const Quaternion& rotation)
{
    // The squared length of a rotation is 1. The wide limits leave room for rounding, but a
    // quaternion of zeros fails.
    const float size = Dot(rotation, rotation);
    return size > 0.5f && size < 2;
}
}

void GhostRecord::Describe(Fields<GhostRecord>& fields)
{
    fields
        .Add<&GhostRecord::BodyPosition_x, &GhostRecord::BodyPosition_y, &GhostRecord::BodyPosition_z, &GhostRecord::BodyRotation_x,
             &GhostRecord::BodyRotation_y, &GhostRecord::BodyRotation_z, &GhostRecord::BodyRotation_w, &GhostRecord::WheelsRotations_x,
             &GhostRecord::WheelsRotations_y, &GhostRecord::WheelsRotations_z, &GhostRecord::WheelsRotations_w, &GhostRecord::FrameTime>();
}

GhostRecord::GhostRecord(const Vector3& bodyPosition, const Quaternion& bodyRotation, float frameTime)
    : BodyPosition_x(bodyPosition.x), BodyPosition_y(bodyPosition.y), BodyPosition_z(bodyPosition.z), BodyRotation_x(bodyRotation.x),
      BodyRotation_y(bodyRotation.y), BodyRotation_z(bodyRotation.z), BodyRotation_w(bodyRotation.w), WheelsRotations_x{},
      WheelsRotations_y{}, WheelsRotations_z{}, WheelsRotations_w{}, FrameTime(frameTime)
{
}

void GhostRecord::AddWheel(const Quaternion& rotation)
{
    // The four lists have to grow together, because Wheel() reads one rotation from the same index
    // of each.
    WheelsRotations_x.push_back(rotation.x);
    WheelsRotations_y.push_back(rotation.y);
    WheelsRotations_z.push_back(rotation.z);
    WheelsRotations_w.push_back(rotation.w);
}

std::optional<Quaternion> GhostRecord::Wheel(std::size_t index) const
{
    // The shortest list decides: with sizes 2, 2, 2 and 1, only wheel 0 is complete.
    const std::size_t whole =
        std::min({WheelsRotations_x.size(), WheelsRotations_y.size(), WheelsRotations_z.size(), WheelsRotations_w.size()});
    if (index >= whole)
        return {};
    const Quaternion rotation{WheelsRotations_x[index], WheelsRotations_y[index], WheelsRotations_z[index], WheelsRotations_w[index]};
    return IsTurn(rotation) ? std::optional(rotation) : std::nullopt;
}

void GhostRecordsTable::Describe(Fields<GhostRecordsTable>& fields)
{
    fields.Add<&GhostRecordsTable::Data, &GhostRecordsTable::Count, &GhostRecordsTable::Time>();
}

// A count of 10 with 8 records becomes 8, and a negative one becomes 0, so the copy below stays
// within the data.
GhostRecordsTable::GhostRecordsTable(int count, const Records& data, float time) : Count(std::clamp(count, 0, int(data.size()))), Time(time)
{
    Data.assign(data.begin(), data.begin() + Count);
}

GhostRecordsTable::Records GhostRecordsTable::Playable() const
{
    constexpr float farthest = 100000; // metres
    const auto isPlace = [](const std::shared_ptr<GhostRecord>& record) {
        if (!record)
            return false;
        const Vector3 place = record->Position();
        // Written so that NaN fails too.
        return std::abs(place.x) < farthest && std::abs(place.y) < farthest && std::abs(place.z) < farthest && IsTurn(record->Rotation()) &&
               std::isfinite(record->FrameTime);
    };
    Records records;
    records.assign(Data.begin(), Data.begin() + std::clamp(Count, 0, int(Data.size())));
    // The check for null and NaN has to come first, since the sort check reads FrameTime through
    // each pointer. Equal times pass, so a run whose times are all 0 is still playable, and
    // GhostPlayer spreads it evenly. A single bad record discards the whole run.
    if (!std::ranges::all_of(records, isPlace) || !std::ranges::is_sorted(records, {}, &GhostRecord::FrameTime) || !std::isfinite(Time))
        return {};
    return records;
}
}
