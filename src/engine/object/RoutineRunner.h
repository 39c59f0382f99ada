#pragma once

#include "Routine.h"

#include <string>
#include <vector>

namespace engine
{
class Component;
class GameClock;

/// A started routine, including the nested routines that it awaits.
class RoutineRun : public Living
{
public:
    ~RoutineRun() override;

    Routine::Frame root;
    std::coroutine_handle<> resume; ///< the innermost coroutine, which goes on next
    Component* owner = nullptr;
    std::string name;
    std::size_t slot = 0;
    int depth = 0; ///< above 0 while its code runs
    bool stopped = false;
    bool (*test)(void*) = nullptr;
    void* testData = nullptr;
    std::vector<Handle<RoutineRun>> waiting; ///< routines that wait for this one's end
    class RoutineRunner* runner = nullptr;
};

/// Runs all routines of a world, in the order in which they started.
class RoutineRunner
{
public:
    explicit RoutineRunner(const GameClock& clock) : clock(clock) {}
    ~RoutineRunner();

    /// Runs it at once, up to its first wait.
    RunningRoutine Start(Routine routine, Component& owner, std::string_view name);
    void Stop(RoutineRun& run);
    void StopAll(const Component& owner);
    void StopNamed(const Component& owner, std::string_view name);

    void RunFrame(); ///< resumes routines that wait for a frame, a time or a test
    void RunStep();
    void RunEndOfFrame();

    void Suspend(RoutineRun& run, const Wait& wait, std::coroutine_handle<> at);

private:
    struct Slot
    {
        RoutineRun* run;
        std::int64_t due; ///< on the clock that it waits for, or frames left
        int since;        ///< the frame in which the wait began
        Wait::Kind kind;
    };

    void Resume(RoutineRun& run);
    void End(RoutineRun& run, bool wasStopped);
    template <class Test>
    void StopWhere(const Component& owner, Test test);
    void Compact();

    const GameClock& clock;
    std::vector<Slot> slots;
    int holes = 0;
    int walking = 0;
    int endPhase = 0; ///< counts the end-of-frame phases begun
};
}
