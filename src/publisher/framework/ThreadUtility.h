#pragma once

#include <functional>

namespace Velmora
{
/// Lets another thread hand work to the one that runs the game.
class ThreadUtility
{
public:
    /// This thread is the game's.
    static void SetMainThreadId();
    static bool IsMainThread();

    /// At once when this is the game's thread, else at the begin of its next frame.
    static void ExecuteOnMainThread(std::function<void()> callback);
    static void InvokeAwaitingCallbacks();
};
}
