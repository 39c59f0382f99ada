#pragma once

#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace Trevalo
{
/// Where those sit whom the vehicle has taken along. They climb in, and stay to the mission's end, over all its steps. Its children
/// are the seats, in the order in which they are taken.
class GuestSeats : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> door;      ///< before which they run first, round the back of the vehicle; may be missing
    engine::Handle<engine::SceneObject> stretcher; ///< the seat on which one lies; may be missing

    static void Describe(engine::Fields<GuestSeats>& fields);

    /// Somebody who is helped: sits when aboard, waves else.
    static engine::Handle<engine::SceneObject> NewPerson(const std::string& kind, engine::SceneObject& parent);

    void Take(engine::SceneObject& person);
    static void LetOff(engine::SceneObject& person, engine::SceneObject& parent, const engine::Vector3& place);
    bool AreClimbingIn() const;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Climber
    {
        engine::Handle<engine::SceneObject> person;
        std::vector<engine::Vector3> way; ///< to his seat, as it sees them: he runs, and leaps from the last one
        float setOff;                     ///< when, by the mission's clock: it goes back with the player, and he with it
        float time = 0;                   ///< since then
        bool isThere = false;
    };
    std::vector<engine::Vector3> WayIn(const engine::SceneObject& person) const;
    bool IsAboard(const engine::SceneObject& person) const;
    void Advance(Climber& climber, float time) const;
    bool Climbs(const Climber& climber) const;
    bool LeapsIn(const Climber& climber, float part) const;
    bool IsOnStretcher(const engine::SceneObject& person) const;
    void Sit(engine::SceneObject& person) const;
    engine::SceneObject* FreeSeat() const;

    std::vector<Climber> climbers; ///< since the mission began
};
}
