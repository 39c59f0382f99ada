// Rewinds the guidance. Only files in content/ use it.
#include "TrafficGPS.h"
#include "mission/recording/IntervalFrameRecorder.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
class GuidanceStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&TrafficGPS::Current, &TrafficGPS::PutBack>(*Get<TrafficGPS>()); }
};

const Registered<GuidanceStateRecorder> registered;
}
}
