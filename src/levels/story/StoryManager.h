#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo::Levels
{
enum class DialogType
{
    Start = 0,
    End = 1,
};

/// Tells a level's story before and after it is played. Scenes don't hold one yet.
class StoryManager : public engine::Component
{
public:
    static engine::Handle<StoryManager> Instance() { return engine::World::Current().Find<StoryManager>(); }

    engine::Event<> DialogStarted;
    engine::Event<> DialogFinished;

    bool HasStartStory() const { return false; }
    bool HasEndStory() const { return false; }
    bool IsStoryLevel() const { return false; }
    void PlayDialog(DialogType)
    {
        DialogStarted.Raise();
        DialogFinished.Raise();
    }
    void PlayLvlFailedAnimation() { DialogFinished.Raise(); }
};
}
