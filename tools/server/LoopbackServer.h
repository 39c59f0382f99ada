#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

namespace engine
{
/// A web server on this machine that gives prepared answers and the files of a folder, and remembers what it was asked.
class LoopbackServer
{
public:
    struct Answer
    {
        std::string body;
        std::string status = "200 OK";
        std::string headers; ///< lines, each with its "\r\n"
        std::chrono::milliseconds delay{};
        std::chrono::milliseconds pause{}; ///< after every single byte
        bool isEndless = false;            ///< the body comes again and again, for as long as somebody reads it
        std::size_t missing = 0;           ///< bytes that are promised and never come
        bool isSilent = false;             ///< nothing comes, for as long as somebody waits for it
    };

    /// Without a port it takes a free one.
    explicit LoopbackServer(std::string folder = {}, int port = 0);
    ~LoopbackServer();
    /// From now on nobody can reach it.
    void Stop();

    /// "http://127.0.0.1:PORT" with this path.
    std::string Address(const std::string& path) const;
    const std::string& Folder() const { return folder; }
    /// In place of a file; what is neither is "404 Not Found". A path without a query stands for all of them.
    void Set(const std::string& path, Answer answer);
    /// Whole requests, head and body, in order.
    std::vector<std::string> Requests() const;
    /// Paths only.
    std::vector<std::string> Asked() const;

    // On a thread of the server, one at a time; to be set before the first request.
    std::function<void(const std::string& request)> onRequest;
    /// Comes before files. No answer leaves it to them.
    std::function<std::optional<Answer>(const std::string& request)> answer;

private:
    void Run();
    void Serve(int connection);
    bool HearsMore(int connection) const;
    const Answer* Prepared(const std::string& path) const;
    Answer AnswerTo(const std::string& path) const;

    const std::string folder;
    const int listener;
    int port;
    std::atomic<bool> isEnding = false;
    mutable std::mutex mutex;
    std::map<std::string, Answer> answers;
    std::vector<std::string> requests;
    std::vector<std::thread> serving;
    std::thread thread;
};
}
