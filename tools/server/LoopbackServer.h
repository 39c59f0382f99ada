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
/// A web server on this machine. Returns prepared answers or the files of a folder, and records all requests.
class LoopbackServer
{
public:
    struct Answer
    {
        std::string body;
        std::string status = "200 OK";
        std::string headers; ///< lines that each end with "\r\n"
        std::chrono::milliseconds delay{};
        std::chrono::milliseconds pause{}; ///< after each byte
        bool isEndless = false;            ///< repeats the body until the client stops reading
        std::size_t missing = 0;           ///< bytes that the header announces but that are never sent
        bool isSilent = false;             ///< sends nothing while the client waits
    };

    /// Port 0 selects a free port.
    explicit LoopbackServer(std::string folder = {}, int port = 0);
    ~LoopbackServer();
    /// Closes the port; later requests fail.
    void Stop();

    /// The URL for this path: "http://127.0.0.1:PORT/path".
    std::string Address(const std::string& path) const;
    const std::string& Folder() const { return folder; }
    /// Sets the answer for a path, which replaces a file. A path without a query matches any query; unknown paths return "404 Not Found".
    void Set(const std::string& path, Answer answer);
    /// All requests in order, with head and body.
    std::vector<std::string> Requests() const;
    /// The paths of all requests.
    std::vector<std::string> Asked() const;

    // Called on a server thread, one request at a time. Set it before the first request.
    std::function<void(const std::string& request)> onRequest;
    /// Called before files are looked up. If it returns nothing, the file is sent.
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
