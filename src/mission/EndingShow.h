#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of the animation between the end of a mission and its end screen.
class EndingShow : public engine::Component
{
public:
    engine::Event<> AnimationStarted;
    engine::Event<> AnimationFinished;

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual bool IsPlaying() const = 0;
};
}
