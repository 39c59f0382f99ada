#pragma once

namespace Trevalo
{
/// Waits after a rewind until the physics engine has raised the trigger events that the restored positions cause, which must not count.
class Settling
{
public:
    void Begin() { steps = 2; } // a step's trigger events come after its OnPhysicsStep
    /// Call this in every physics step. True in the one that ends the wait.
    bool Step() { return steps > 0 && --steps == 0; }
    bool IsOver() const { return steps == 0; }

private:
    int steps = 0;
};
}
