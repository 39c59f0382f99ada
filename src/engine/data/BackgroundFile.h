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
/// A file whose content is replaced beside the main thread, in order. Of several contents that wait, only the last one is
/// written.
class BackgroundFile
{
public:
    using Files = std::map<std::string, std::vector<std::byte>>; ///< new contents, by path

    /// The content before the present one stays as `previous`.
    BackgroundFile(std::string path, std::string previous) : path(std::move(path)), previous(std::move(previous)) {}
    /// Waits.
    ~BackgroundFile();
    BackgroundFile(const BackgroundFile&) = delete;
    BackgroundFile& operator=(const BackgroundFile&) = delete;

    /// `makeText` runs on the other thread, or at once when the system has none left. The followers are written once the text is on the
    /// disk; what fails waits for the next one.
    void Write(std::function<std::string()> makeText, Files followers = {});
    /// Until all that was asked for is written, or has failed.
    void Wait();
    /// Why the last content is not on the disk; empty when it is, or when this was asked before.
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
