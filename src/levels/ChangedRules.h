#pragma once

#include "levels/things/Obstacle.h"
#include "mission/GameConfig.h"

namespace Trevalo::Levels
{
/// Base of elements that give their level rules of its own. The game's own come back as a whole when the last one goes.
class ChangedRules : public Obstacle
{
protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void Change(GameConfiguration::GameConfig& rules) = 0;
};
}
