#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Levels
{
/// On a goal that ends a step: plays the comic, then goes on with the next step. Where none follows, the mission is won.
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
