#pragma once

#include "engine/object/Component.h"

namespace engine
{
/// Shows the frame rate in a corner of the window.
class FrameRateBox : public Component
{
protected:
    void OnGui() override;

private:
    float measured = 0; ///< real time of the last measurement
    int frames = 0;
    float rate = 0;
};
}
