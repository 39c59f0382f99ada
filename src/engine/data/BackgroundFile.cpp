/*
 * Hands contents to one worker thread through a single slot, `next`, guarded by the mutex. Write
 * fills the slot and starts the thread when there is none; Run waits for content, and WriteNext
 * empties the slot and writes with the mutex released. `changed` signals both ways: new work or
 * the end to the worker, a finished write to Wait.
 */
#include "BackgroundFile.h"

#include "File.h"

#include <system_error>
#include <utility>

namespace engine
{
BackgroundFile::~BackgroundFile()
{
    {
        const std::lock_guard lock(mutex);
        ending = true;
    }
    changed.notify_all();
    if (thread.joinable())
        thread.join();
}

void BackgroundFile::Write(std::function<std::string()> makeText, Files followers)
{
    {
        const std::lock_guard lock(mutex);
        next = std::move(makeText);
        followers.merge(nextFollowers); // for the same path, the new content wins
        nextFollowers = std::move(followers);
    }
    changed.notify_all();
    if (thread.joinable())
        return;
    try
    {
        thread = std::thread([this] { Run(); });
    }
    catch (const std::system_error&)
    {
        std::unique_lock lock(mutex);
        WriteNext(lock);
    }
}

void BackgroundFile::Wait()
{
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return !next && !writing; });
}

std::string BackgroundFile::TakeError()
{
    const std::lock_guard lock(mutex);
    return std::exchange(error, {});
}

void BackgroundFile::Run()
{
    std::unique_lock lock(mutex);
    while (true)
    {
        changed.wait(lock, [this] { return next || ending; });
        // Tests `next`, not `ending`: content that still waits at destruction is written before
        // the thread ends.
        if (!next)
            return;
        WriteNext(lock);
    }
}

void BackgroundFile::WriteNext(std::unique_lock<std::mutex>& lock)
{
    const std::function<std::string()> makeText = std::exchange(next, nullptr);
    Files followers = std::exchange(nextFollowers, {});
    writing = true;
    lock.unlock();
    std::string problem;
    // Followers whose write succeeds leave the map; if the main file fails, all of them stay.
    if (ReplaceFile(path, makeText(), previous, &problem))
        std::erase_if(followers, [&](const auto& file) { return WriteFile(file.first, file.second, &problem); });
    lock.lock();
    // merge keeps entries that are already there, so content queued during the write beats the
    // older one that failed.
    nextFollowers.merge(followers);
    writing = false;
    error = std::move(problem);
    changed.notify_all();
}
}
