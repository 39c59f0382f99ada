/*
 * Counts frames and real time, starting afresh after each half second.
 */
#include "FPSCounter.h"

namespace TXSDK
{
void FPSCounter::OnUpdate()
{
    if (timePassed >= refreshFrequency)
        timePassed = float(frames = 0);
    ++frames;
    timePassed += GameTime().RealDelta();
}
}
