#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Levels
{
/// An emergency: a player who enters the zone is told to stop, and wins once the vehicle stands still, inside or not.
class TriggerZoneFinish : public GameFinishMonitor
{
public:
    bool WasVisited() const { return wasVisited; }
    void SetWasVisited(bool value);

protected:
    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    bool CanEndGame() override;
    void EndGame() override;

private:
    void SetZoneEnabled(bool enabled);
    void StopAlarm();

    engine::Handle<engine::Collider> trigger;
    engine::Handle<Vehicle> car;
    bool wasVisited = false;
    int warrningMessageID = -1;
};
}
