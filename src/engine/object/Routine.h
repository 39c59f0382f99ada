#pragma once

#include "Handle.h"

#include <chrono>
#include <coroutine>
#include <exception>
#include <functional>
#include <future>
#include <string_view>
#include <utility>

namespace engine
{
class RoutineRun;

/// A coroutine that waits with co_await and goes on in a later frame. Calling the function only creates the routine; pass it to
/// Component::StartRoutine or `co_await` it in another routine to start it.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    explicit Routine(Frame frame) : frame(frame) {}
    Routine(Routine&& o) noexcept : frame(std::exchange(o.frame, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine()
    {
        if (frame)
            frame.destroy();
    }

    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(Frame outer);
    void await_resume();

private:
    friend class RoutineRunner;
    Frame frame;
};

/// What a routine can wait for. A wait that begins during a phase of the frame ends in a later phase, never immediately.
struct Wait
{
    enum class Kind : unsigned char
    {
        None,
        Frame,
        EndOfFrame,
        PhysicsStep,
        GameTime,
        RealTime,
        Test,
        Routine,
    };
    Kind kind = Kind::None;
    std::int64_t amount = 0; ///< nanoseconds, or frames
    bool ready = false;

    bool await_ready() const { return ready; }
    void await_suspend(Routine::Frame frame) const;
    void await_resume() const {}
};

Wait NextFrame();
Wait EndOfFrame(int count = 1);
Wait PhysicsStep();
Wait GameSeconds(float seconds); ///< stands still at time scale 0; 0 or less: the next frame
Wait RealSeconds(float seconds); ///< 0 or less: doesn't wait

/// `co_await Until([&] { return door->IsOpen(); })`; tested immediately, then once per frame.
template <class Test>
struct Until
{
    Test test;

    explicit Until(Test test) : test(std::move(test)) {}
    bool await_ready() { return test(); }
    void await_suspend(Routine::Frame frame);
    void await_resume() const {}
};

/// `co_await Answer(request)`: waits until its IsDone() is true.
template <class Request>
auto Answer(Request request)
{
    return Until([request = std::move(request)] { return request->IsDone(); });
}

/// `co_await Ready(future)`: waits until a background task has its result.
template <class Future>
auto Ready(const Future& future)
{
    return Until([&future] { return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
}

/// A started routine. Empty once it has ended.
class RunningRoutine
{
public:
    RunningRoutine() = default;
    explicit RunningRoutine(RoutineRun* run);

    bool IsRunning() const { return bool(run); }
    void Stop();

    /// `co_await` waits until this routine has ended, and goes on in the same phase. If it is stopped instead, the wait never ends.
    bool await_ready() const { return !run; }
    void await_suspend(Routine::Frame frame) const;
    void await_resume() const {}

private:
    Handle<RoutineRun> run;
};

struct Routine::promise_type
{
    struct Final
    {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Frame frame) const noexcept
        {
            const std::coroutine_handle<> outer = frame.promise().outer;
            return outer ? outer : std::noop_coroutine();
        }
        void await_resume() const noexcept {}
    };

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Final final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { error = std::current_exception(); }

    RoutineRun* run = nullptr;
    std::coroutine_handle<> outer;
    std::exception_ptr error;
};

namespace detail
{
void WaitForTest(Routine::Frame frame, bool (*test)(void*), void* data);

template <class T>
inline constexpr bool isFunction = false;
template <class R, class... A>
inline constexpr bool isFunction<std::function<R(A...)>> = true;

template <class T>
concept Closure = requires { &T::operator(); } && !isFunction<T>;

/// Whether a routine's parameter is still valid after its first wait.
template <class T>
inline constexpr bool keeps = !std::is_reference_v<T> && !Closure<T> && !std::is_same_v<T, std::string_view>;

/// The first "parameter" of a member function is its own object, which may be a reference.
template <class T>
inline constexpr bool keepsFirst = keeps<T> || (std::is_lvalue_reference_v<T> && std::is_class_v<std::remove_reference_t<T>> &&
                                                !std::is_const_v<std::remove_reference_t<T>> && !Closure<std::remove_reference_t<T>>);
}

template <class Test>
void Until<Test>::await_suspend(Routine::Frame frame)
{
    detail::WaitForTest(frame, [](void* self) { return bool(static_cast<Until*>(self)->test()); }, this);
}
}

template <class First, class... Rest>
struct std::coroutine_traits<engine::Routine, First, Rest...>
{
    static_assert(engine::detail::keepsFirst<First> && (engine::detail::keeps<Rest> && ...),
                  "A routine's parameters are values: references, string views and lambdas dangle after its first wait.");
    using promise_type = engine::Routine::promise_type;
};
