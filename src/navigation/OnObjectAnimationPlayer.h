#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Levels
{
/// Ends a step at its goal: plays the comic, then loads the next step. If there is none, the mission is won.
class OnObjectAnimationPlayer : public engine::Component
{
public:
    void CallAnimation();

protected:
    void OnStart() override;

private:
    static void LoadNextLevel();

    bool calledAnimation = false;
    bool forceEndLevel = false; ///< a comic ended before this goal was reached
};
}
