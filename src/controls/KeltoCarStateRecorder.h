#pragma once

#include "mission/recording/IntervalFrameRecorder.h"

namespace Trevalo
{
class Drivetrain;
class TouchScreenCarController;

/// Rewinds a wheeled vehicle with its engine and driver, or a trailer, which has neither. It drives on from there as it did then.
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
