#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace engine
{
class Template;
}

namespace Trevalo::Levels
{
/// A goal that only has to be reached: entering it wins the mission, and the vehicle brakes by itself.
class EnterZoneFinish : public GameFinishMonitor
{
public:
    std::shared_ptr<engine::Template> zoneVisuals; ///< marks the zone on the ground

    static void Describe(engine::Fields<EnterZoneFinish>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    bool CanEndGame() override { return wasVisited; }
    void EndGame() override;

private:
    void ShowVisuals(bool shown);

    engine::Handle<engine::SceneObject> zoneVisualsInstance;
    bool wasVisited = false;
    bool brakes = false; ///< whether the goal has taken over the controls
};
}
