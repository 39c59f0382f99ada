#pragma once

#include "engine/math/Ray.h"
#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
/// Who is searched for through the binoculars. A tap on it ends the search, and with it the step or the mission.
class ClickableTarget : public Levels::GameFinishMonitor
{
public:
    void OnGotTapped() { gotTapped = true; }
    /// Nothing nearer than this stands before it.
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
