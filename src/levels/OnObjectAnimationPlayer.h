#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Levels
{
/// Plays the comic between two steps of a level, then goes on with the next step. So far without the comic.
class OnObjectAnimationPlayer : public engine::Component
{
public:
    void CallAnimation();
};
}
