#pragma once

#include <condition_variable>
#include <cstddef>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine
{
/// A file that is written on a background thread, in order. Of several waiting contents only the last one is written.
class BackgroundFile
{
public:
    using Files = std::map<std::string, std::vector<std::byte>>; ///< new contents, by path

    /// Every write keeps the replaced content in the file `previous`.
    BackgroundFile(std::string path, std::string previous) : path(std::move(path)), previous(std::move(previous)) {}
    /// Waits until everything is written.
    ~BackgroundFile();
    BackgroundFile(const BackgroundFile&) = delete;
    BackgroundFile& operator=(const BackgroundFile&) = delete;

    /// `makeText` runs on the background thread, or immediately if the system refuses a thread. `followers` are further files to write once
    /// the text is on the disk. Those that fail are tried again after the next Write.
    void Write(std::function<std::string()> makeText, Files followers = {});
    /// Waits until all requested writes have succeeded or failed.
    void Wait();
    /// Returns and clears the error of the last write; empty if it succeeded.
    std::string TakeError();

private:
    void Run();
    void WriteNext(std::unique_lock<std::mutex>& lock);

    const std::string path, previous;
    std::mutex mutex;
    std::condition_variable changed;
    std::function<std::string()> next;
    Files nextFollowers;
    std::string error;
    bool writing = false;
    bool ending = false;
    std::thread thread; ///< from the first Write on
};
}
