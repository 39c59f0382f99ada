// What is visited once in a mission, and can be visited again when time has been turned back. Only templates name these.
#include "IntervalFrameRecorder.h"
#include "engine/physics/Collider.h"
#include "levels/TriggerZoneFinish.h"
#include "traffic/graph/TrafficGroupTrigger.h"

using namespace engine;

namespace Trevalo
{
namespace
{
class TrafficGroupTriggerStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&Traffic_v2::TrafficGroupTrigger::wasVisited>(*Get<Traffic_v2::TrafficGroupTrigger>()); }
};

class TriggerZoneFinishStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        const Handle<Levels::TriggerZoneFinish> zone = Get<Levels::TriggerZoneFinish>();
        Changes([zone] { return zone->WasVisited(); },
                [zone](bool visited) {
                    if (visited != zone->WasVisited())
                        zone->SetWasVisited(visited); // shows the alarm, or takes it off
                });
        const Handle<Collider> trigger = Get<Collider>();
        Changes([trigger] { return trigger->IsEnabled(); }, [trigger](bool enabled) { trigger->SetEnabled(enabled); });
    }
};

const Registered<TrafficGroupTriggerStateRecorder, TriggerZoneFinishStateRecorder> registered;
}
}
