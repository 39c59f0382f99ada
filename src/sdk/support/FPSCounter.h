#pragma once

#include "engine/object/World.h"

namespace TXSDK
{
/// Measures the frame rate all the time. So far without its box on the screen.
class FPSCounter : public engine::Component
{
public:
    static engine::Handle<FPSCounter> Instance() { return engine::World::Current().Only<FPSCounter>(); }

    /// Since the last measurement; 0 before any time has passed.
    float Fps() const { return timePassed > 0 ? float(frames) / timePassed : 0; }

protected:
    void OnUpdate() override;

private:
    static constexpr float refreshFrequency = 0.5f; ///< seconds
    int frames = 0;
    float timePassed = 0;
};
}
