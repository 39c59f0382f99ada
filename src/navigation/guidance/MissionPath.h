#pragma once

#include "ReturnMap.h"
#include "engine/data/Array.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// The way to one place of a mission's route, or to its goal, also where there are no streets.
class MissionPath : public Levels::LevelElement
{
public:
    int index = 0;                      ///< of the place; the goal's is that after the last one
    std::vector<engine::Vector3> steps; ///< a few metres from each other

    /// To what comes next in the mission. None where the player finds the way himself.
    static engine::Handle<MissionPath> ToNext();
    static engine::Handle<MissionPath> To(int index);
    float Length() const; ///< metres

    /// As far on as one can go straight from there, with so much room on both sides, or with less where that saves a long detour.
    /// Who faces away from it, a metre that way, is led to the side to which the way turns, if that goes round something.
    engine::Vector3 Ahead(const engine::Vector3& from, float room, const engine::Vector3& facing = {}) const;
    /// The same, to be asked all the way: who has missed it, and stands behind a house, is led round that.
    engine::Vector3 Lead(const engine::Vector3& from, float room, const engine::Vector3& facing);
    /// The steps from the one that is nearest to the place. None when it lies far from the way.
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
