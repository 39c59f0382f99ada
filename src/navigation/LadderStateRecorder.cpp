/*
 * Names the values that two interval recorders track: the pose of a ladder and the progress of the
 * work done with it.
 */
#include "LadderWork.h"
#include "TurntableLadder.h"
#include "mission/recording/IntervalFrameRecorder.h"

namespace Trevalo
{
namespace
{
class LadderStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        // The ladder must sit on the same object, as it is dereferenced unchecked.
        Changes<&TurntableLadder::raised, &TurntableLadder::yaw, &TurntableLadder::pitch>(*Get<TurntableLadder>());
    }
};

class LadderWorkStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&LadderWork::done>(*Get<LadderWork>()); }
};

const engine::Registered<LadderStateRecorder, LadderWorkStateRecorder> registered;
}
}
