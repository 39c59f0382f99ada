#pragma once

#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace Trevalo
{
/// Where those sit whom the boat has taken along. They climb in, and stay to the mission's end, over all its steps. Its children
/// are the seats, in the order in which they are taken.
class GuestSeats : public engine::Component
{
public:
    /// Somebody who is helped: sits when aboard, waves else.
    static engine::Handle<engine::SceneObject> NewPerson(const std::string& kind, engine::SceneObject& parent);

    void Take(engine::SceneObject& person);
    static void LetOff(engine::SceneObject& person, engine::SceneObject& parent, const engine::Vector3& place);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Climber
    {
        engine::Handle<engine::SceneObject> person;
        engine::Vector3 from; ///< as its seat sees it
        float time = 0;
    };
    engine::SceneObject* FreeSeat() const;

    std::vector<Climber> climbers;
};
}
