#pragma once

#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace Trevalo
{
/// Seats of the passengers that the vehicle picks up. They climb in, and stay until the mission ends, across all its steps. Its children
/// are the seats, in the order in which they are taken.
class GuestSeats : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> door;      ///< passengers run round the back of the vehicle to it, then climb in; may be missing
    engine::Handle<engine::SceneObject> stretcher; ///< the seat on which a patient lies; may be missing

    static void Describe(engine::Fields<GuestSeats>& fields);

    /// Creates a person in need of help, who sits when aboard and waves otherwise.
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
        std::vector<engine::Vector3> way; ///< path in the seat's coordinates: the person runs along it, and leaps from its last point
        float setOff;                     ///< mission time at the start; a rewind takes the person back along the path
        float time = 0;                   ///< seconds since then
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

    std::vector<Climber> climbers; ///< everyone who has climbed in since the mission began
};
}
