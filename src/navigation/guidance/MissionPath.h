#pragma once

#include "ReturnMap.h"
#include "engine/data/Array.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// The way to a waypoint or to the goal of a mission, also off the streets.
class MissionPath : public Levels::LevelElement
{
public:
    int index = 0;                      ///< of the waypoint; the goal's is one more than the last
    std::vector<engine::Vector3> steps; ///< a few metres from each other

    /// The way to the next waypoint or the goal. Null if the player has to find it.
    static engine::Handle<MissionPath> ToNext();
    static engine::Handle<MissionPath> To(int index);
    float Length() const; ///< metres

    /// The furthest step that the vehicle can reach in a straight line, with `room` metres free on both sides, or less where that saves a
    /// long detour. `facing` is a unit vector: if it points away from a way that leads round an obstacle, returns a step on the side to
    /// which the way turns.
    engine::Vector3 Ahead(const engine::Vector3& from, float room, const engine::Vector3& facing = {}) const;
    /// The same, but leads a vehicle that has strayed behind houses round them. To be called continually, since it explores the
    /// surroundings a little each time.
    engine::Vector3 Lead(const engine::Vector3& from, float room, const engine::Vector3& facing);
    /// The steps from the nearest one on; empty if the place is far from the way.
    std::vector<engine::Vector3> From(const engine::Vector3& place) const;

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    void ElementParametersLoaded() override;

private:
    std::vector<engine::Vector3>::const_iterator Nearest(const engine::Vector3& place) const;

    ReturnMap returnMap;
    engine::Array<float> places; ///< x, y and z of its corners
};
}
