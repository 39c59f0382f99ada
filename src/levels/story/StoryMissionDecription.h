#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// The window that describes the mission before it begins. Scenes don't hold one yet.
class StoryMissionDecription : public engine::Component
{
public:
    static engine::Handle<StoryMissionDecription> Instance() { return engine::World::Current().Find<StoryMissionDecription>(); }

    engine::Event<> MissionDescriptionClosed;

    void OnMissionDescriptionClosed() { MissionDescriptionClosed.Raise(); }
};
}
