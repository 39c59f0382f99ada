#pragma once

#include <functional>

namespace Velmora
{
/// Lets other threads run callbacks on the main thread.
class ThreadUtility
{
public:
    /// Makes the calling thread the main thread.
    static void SetMainThreadId();
    static bool IsMainThread();

    /// Runs the callback at once if called on the main thread, otherwise at the start of its next frame.
    static void ExecuteOnMainThread(std::function<void()> callback);
    static void InvokeAwaitingCallbacks();
};
}
