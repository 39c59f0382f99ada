#pragma once

#include "mission/recording/IntervalFrameRecorder.h"

namespace Trevalo
{
class Drivetrain;
class TouchScreenCarController;

/// Takes a vehicle on wheels back, with engine and driver, or a trailer, which has neither. It drives on from there as it
/// did then.
class KeltoCarStateRecorder : public IntervalFrameRecorder
{
public:
    void StopRewind(float time) override;

protected:
    void ListValues() override;

private:
    void ListGears(engine::Handle<Drivetrain> drivetrain);
    void ListTargetGear(engine::Handle<TouchScreenCarController> controller);
};
}
