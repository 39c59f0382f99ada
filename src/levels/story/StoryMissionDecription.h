#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// After the start dialog of some missions, opens the window that describes the mission.
class StoryMissionDecription : public engine::Component
{
public:
    static engine::Handle<StoryMissionDecription> Instance() { return engine::World::Current().Find<StoryMissionDecription>(); }

    engine::Event<> MissionDescriptionClosed;

    /// Whether the mission has such a window.
    static bool IsDescribed(int levelIndex) { return levelIndex >= 0 && levelIndex <= 6 && levelIndex % 2 == 0; }
    void OnMissionDescriptionClosed() { MissionDescriptionClosed.Raise(); }

protected:
    void OnCreate() override;
};
}
