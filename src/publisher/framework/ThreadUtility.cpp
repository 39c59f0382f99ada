/*
 * Passes callbacks from other threads to the main thread through a list guarded by a mutex.
 * SetMainThreadId has to run on the main thread first, since the comparison with that id decides
 * whether a callback runs at once or waits for InvokeAwaitingCallbacks.
 */
#include "ThreadUtility.h"

#include "Log.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace Velmora
{
namespace
{
std::atomic<std::thread::id> mainThreadId;
std::atomic<bool> wasDispatched = false;
std::mutex lock;
std::vector<std::function<void()>> AwaitingCallbacks;
}

void ThreadUtility::SetMainThreadId() { mainThreadId = std::this_thread::get_id(); }
bool ThreadUtility::IsMainThread() { return mainThreadId.load() == std::this_thread::get_id(); }

void ThreadUtility::ExecuteOnMainThread(std::function<void()> callback)
{
    if (!callback)
        return;
    if (!wasDispatched)
        Log::Warning("The main thread dispatcher method was never called. Make sure that the method "
                     "ThreadUtility.InvokeAwaitingCallbacks is invoked, or that SceneBehaviourHost service is installed for Kelto.");
    if (IsMainThread())
        return callback();
    const std::lock_guard guard(lock);
    AwaitingCallbacks.push_back(std::move(callback));
}

/// Callbacks that are added meanwhile wait for the next call.
void ThreadUtility::InvokeAwaitingCallbacks()
{
    wasDispatched = true;
    std::unique_lock guard(lock);
    // The list is swapped for an empty one and the lock is released before the callbacks run. A
    // callback can thus queue another one without locking the same mutex twice.
    const std::vector<std::function<void()>> callbacks = std::exchange(AwaitingCallbacks, {});
    guard.unlock();
    for (const std::function<void()>& callback : callbacks)
        callback();
}
}
