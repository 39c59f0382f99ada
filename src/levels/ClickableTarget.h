#pragma once

#include "engine/math/Ray.h"
#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
/// The target to find through the binoculars. A tap on it ends the step or the mission.
class ClickableTarget : public Levels::GameFinishMonitor
{
public:
    void OnGotTapped() { gotTapped = true; }
    /// Whether the ray hits the target no farther away than `nearest`, where it hits a wall.
    bool IsHit(const engine::Ray& ray, float nearest) const;
    void ResetObjectState() override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    bool CanEndGame() override { return gotTapped; }
    void EndGame() override;

private:
    engine::Routine Begin();

    bool gotTapped = false;
    bool finished = false;
};
}
