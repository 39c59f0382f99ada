#pragma once

#include "mission/level/LevelElement.h"

namespace engine
{
class ClipPlayer;
}

namespace Trevalo::Levels
{
/// Base of obstacles that react to a collision with the player's vehicle.
class Obstacle : public LevelElement
{
protected:
    void OnContactBegin(const engine::Contact& contact) override;
    /// The vehicle has touched it.
    virtual void ReactToCollision(const engine::Contact&) {}
};

/// Falls over to the side that it is pushed to, and stands up again in the next run.
class AnimatedObstacle : public Obstacle
{
public:
    std::string animationForward = "fallForward";
    std::string animationBackward = "fallBackward";

    static void Describe(engine::Fields<AnimatedObstacle>& fields);

    bool HasFallen() const { return hasFallen; }
    void SetHasFallen(bool value); ///< for the rewind; true does nothing
    void ResetObjectState() override;

protected:
    void ReactToCollision(const engine::Contact& contact) override;

private:
    bool hasFallen = false;
};
}
