#pragma once

#include "levels/things/Obstacle.h"
#include "mission/GameConfig.h"

namespace Trevalo::Levels
{
/// Base of elements that change the game's rules for their level. The old rules are restored when the last of them is destroyed.
class ChangedRules : public Obstacle
{
protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void Change(GameConfiguration::GameConfig& rules) = 0;
};
}
