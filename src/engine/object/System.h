#pragma once

namespace engine
{
/// A part of the engine that takes its turn in every frame of a world: input, scenes, physics, animation, sound, drawing.
/// World::Get makes it on first use. Within a phase they run in the order in which they were made.
class System
{
public:
    virtual ~System() = default;

    virtual void OnFrameBegin() {} ///< input; the clocks have moved on
    virtual void OnLoad() {}       ///< loads the requested scenes
    virtual void OnStepsBegin() {} ///< before the frame's physics steps, also when there are none
    virtual void OnStep() {}       ///< the solver, after the components' step callbacks; then contacts and triggers
    virtual void OnStepsEnd() {}
    virtual void OnAnimate() {} ///< animators and clips
    virtual void OnDraw() {}    ///< visibility, then each camera's picture
    virtual void OnGuiBegin() {}
    virtual void OnGuiEnd() {}   ///< after the components' GUI callbacks
    virtual void OnFrameEnd() {} ///< the picture is shown
};
}
