#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// Opens the window that describes the mission, after the start stories of some.
class StoryMissionDecription : public engine::Component
{
public:
    static engine::Handle<StoryMissionDecription> Instance() { return engine::World::Current().Find<StoryMissionDecription>(); }

    engine::Event<> MissionDescriptionClosed;

    /// Only these missions have one.
    static bool IsDescribed(int levelIndex) { return levelIndex >= 0 && levelIndex <= 6 && levelIndex % 2 == 0; }
    void OnMissionDescriptionClosed() { MissionDescriptionClosed.Raise(); }

protected:
    void OnCreate() override;
};
}
