#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The camera's flourish between a mission's end and its result. So far only its events.
class EndGameAnimation : public engine::Component
{
public:
    engine::Event<> AnimationFinished;
};
}
