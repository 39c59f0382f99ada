/*
 * Drives coroutines through the phases of a frame. Each started routine has a slot that says what
 * it waits for: a wait fills it through Suspend, and the Run methods resume the routines whose
 * slots are due. After that the routine has either suspended again or ended, in which case End
 * deletes it and resumes those that waited for it. Emptied slots stay as holes, so that indices
 * hold during a loop, until Compact removes them.
 */
#include "RoutineRunner.h"

#include "Component.h"
#include "GameClock.h"
#include "Guard.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
// Computed in double, so 0.1f gives 100,000,001: the float's own value, rounded to a nanosecond.
std::int64_t Nanoseconds(float seconds) { return std::llrint(double(seconds) * 1e9); }
}

Wait NextFrame() { return {Wait::Kind::Frame}; }
Wait EndOfFrame(int count) { return {Wait::Kind::EndOfFrame, std::max(count, 1)}; }
Wait PhysicsStep() { return {Wait::Kind::PhysicsStep}; }
// An amount of 0 still waits for the next frame, since RunFrame skips waits that began in the
// current one.
Wait GameSeconds(float seconds) { return {Wait::Kind::GameTime, seconds > 0 ? Nanoseconds(seconds) : 0}; }
// Written as a negated comparison so that NaN doesn't wait either.
Wait RealSeconds(float seconds) { return {Wait::Kind::RealTime, Nanoseconds(seconds), !(seconds > 0)}; }

void Wait::await_suspend(Routine::Frame frame) const
{
    RoutineRun& run = *frame.promise().run;
    run.runner->Suspend(run, *this, frame);
}

// `data` points to the Until object in the suspended coroutine's frame, so it is valid until the
// routine goes on or is destroyed.
void detail::WaitForTest(Routine::Frame frame, bool (*test)(void*), void* data)
{
    RoutineRun& run = *frame.promise().run;
    run.test = test;
    run.testData = data;
    run.runner->Suspend(run, {Wait::Kind::Test}, frame);
}

// Returning the inner frame starts it at once, within the same run. No slot changes; when the
// inner routine finishes, its final suspend goes on with `outer`.
std::coroutine_handle<> Routine::await_suspend(Frame outer)
{
    frame.promise().run = outer.promise().run;
    frame.promise().outer = outer;
    return frame;
}

// Passes an exception of the inner routine on to the one that awaits it.
void Routine::await_resume()
{
    if (frame.promise().error)
        std::rethrow_exception(frame.promise().error);
}

RunningRoutine::RunningRoutine(RoutineRun* run) : run(run) {}

void RunningRoutine::Stop()
{
    if (run)
        run->runner->Stop(*run);
}

void RunningRoutine::await_suspend(Routine::Frame frame) const
{
    RoutineRun& waiting = *frame.promise().run;
    run->waiting.push_back(&waiting);
    waiting.runner->Suspend(waiting, {Wait::Kind::Routine}, frame);
}

RoutineRun::~RoutineRun()
{
    // Handles are emptied first, because destroying the coroutine runs the destructors of its
    // locals. Nested routines are among these locals, so destroying the root destroys them too.
    EndLife();
    if (root)
        root.destroy();
}

RoutineRunner::~RoutineRunner()
{
    for (std::size_t i = 0; i < slots.size(); ++i)
        delete std::exchange(slots[i].run, nullptr);
}

RunningRoutine RoutineRunner::Start(Routine routine, Component& owner, std::string_view name)
{
    RoutineRun* run = new RoutineRun;
    // The run owns the coroutine from here on; otherwise the destructor of `routine` would destroy
    // it.
    run->root = std::exchange(routine.frame, nullptr);
    run->root.promise().run = run;
    run->resume = run->root;
    run->owner = &owner;
    run->name = name;
    run->runner = this;
    run->slot = slots.size();
    slots.push_back({run, 0, clock.Frame(), Wait::Kind::None});
    ++owner.routineCount;
    const Handle<RoutineRun> handle = run;
    Resume(*run);
    // The first run may already have ended and deleted the routine, so the handle is asked, not
    // the pointer.
    return handle ? RunningRoutine(run) : RunningRoutine();
}

void RoutineRunner::Suspend(RoutineRun& run, const Wait& wait, std::coroutine_handle<> at)
{
    run.resume = at;
    // Times become absolute: half a second begun at game time 2,000,000,000 is due at
    // 2,500,000,000. For EndOfFrame, the amount stays a count of phases.
    std::int64_t due = wait.amount;
    int since = clock.Frame();
    if (wait.kind == Wait::Kind::GameTime)
        due += clock.gameTime;
    else if (wait.kind == Wait::Kind::RealTime)
        due += clock.realTime;
    else if (wait.kind == Wait::Kind::EndOfFrame)
        since = endPhase;
    slots[run.slot] = {&run, due, since, wait.kind};
}

void RoutineRunner::Resume(RoutineRun& run)
{
    // Without a wait kind, the loops pass over the slot while the routine's code runs. Its next
    // wait sets the kind again.
    slots[run.slot].kind = Wait::Kind::None;
    ++run.depth;
    run.resume.resume();
    --run.depth;
    if (run.root.done())
        End(run, false);
    else if (run.stopped && run.depth == 0)
        End(run, true);
}

void RoutineRunner::End(RoutineRun& run, bool wasStopped)
{
    slots[run.slot].run = nullptr;
    slots[run.slot].kind = Wait::Kind::None;
    ++holes;
    --run.owner->routineCount;
    const std::exception_ptr error = run.root.done() ? run.root.promise().error : nullptr;
    if (error)
        Guard(*run.owner, [&] { std::rethrow_exception(error); });
    // Moved out before the delete destroys it. These are handles because resuming one waiting
    // routine can end another.
    const std::vector<Handle<RoutineRun>> waiting = std::move(run.waiting);
    delete &run;
    if (!wasStopped)
        for (const Handle<RoutineRun>& next : waiting)
            if (next && slots[next->slot].kind == Wait::Kind::Routine)
                Resume(*next);
}

void RoutineRunner::Stop(RoutineRun& run)
{
    if (run.depth > 0)
        run.stopped = true; // called by the routine's own code: it ends at its next wait
    else
        End(run, true);
}

template <class Test>
void RoutineRunner::StopWhere(const Component& owner, Test test)
{
    ++walking;
    for (std::size_t i = 0; i < slots.size() && owner.routineCount > 0; ++i)
        if (slots[i].run && slots[i].run->owner == &owner && test(*slots[i].run))
            Stop(*slots[i].run);
    --walking;
}

void RoutineRunner::StopAll(const Component& owner)
{
    StopWhere(owner, [](const RoutineRun&) { return true; });
}

void RoutineRunner::StopNamed(const Component& owner, std::string_view name)
{
    StopWhere(owner, [=](const RoutineRun& run) { return run.name == name; });
}

void RoutineRunner::RunFrame()
{
    // Read once, so that the whole pass compares with the same times.
    const std::int64_t game = clock.gameTime;
    const std::int64_t real = clock.realTime;
    const int frame = clock.Frame();
    ++walking;
    for (std::size_t i = 0; i < slots.size(); ++i)
    {
        // This reference is good only until a test or routine runs, as starting a routine can move
        // the slots. The code after that indexes again.
        const Slot& slot = slots[i];
        if (slot.since == frame)
            continue;
        bool due = false;
        switch (slot.kind)
        {
        case Wait::Kind::Frame: due = true; break;
        case Wait::Kind::GameTime: due = slot.due <= game; break;
        case Wait::Kind::RealTime: due = slot.due <= real; break;
        case Wait::Kind::Test:
        {
            RoutineRun& run = *slot.run;
            Guard(*run.owner, [&] { due = run.test(run.testData); });
            if (!slots[i].run) // the test itself stopped it
                continue;
            break;
        }
        default: break;
        }
        if (due)
            Resume(*slots[i].run);
    }
    --walking;
    Compact();
}

void RoutineRunner::RunStep()
{
    // Collected first: a routine that starts to wait during this loop is for the next step.
    std::vector<Handle<RoutineRun>> due;
    for (const Slot& slot : slots)
        if (slot.kind == Wait::Kind::PhysicsStep)
            due.push_back(slot.run);
    for (const Handle<RoutineRun>& run : due)
        if (run && slots[run->slot].kind == Wait::Kind::PhysicsStep)
            Resume(*run);
}

void RoutineRunner::RunEndOfFrame()
{
    ++endPhase;
    ++walking;
    // With a count of 2, the first phase lowers it to 1 and the second to 0, which resumes the
    // routine. A wait begun in this phase isn't counted down until the next.
    for (std::size_t i = 0; i < slots.size(); ++i)
        if (slots[i].kind == Wait::Kind::EndOfFrame && slots[i].since != endPhase && --slots[i].due <= 0)
            Resume(*slots[i].run);
    --walking;
    Compact();
}

void RoutineRunner::Compact()
{
    if (walking > 0 || holes == 0)
        return;
    holes = 0;
    // Keeps the order of the remaining slots, and thus the order in which routines run. Their
    // stored indices must be renewed afterwards.
    std::erase_if(slots, [](const Slot& slot) { return !slot.run; });
    for (std::size_t i = 0; i < slots.size(); ++i)
        slots[i].run->slot = i;
}
}
