#pragma once

#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine
{
/// A web server on this machine that gives prepared answers and remembers what it was asked.
class LoopbackServer
{
public:
    struct Answer
    {
        std::string body;
        std::string status = "200 OK";
        std::string headers; ///< lines, each with its "\r\n"
        std::chrono::milliseconds delay{};
    };

    LoopbackServer();
    ~LoopbackServer();

    /// "http://127.0.0.1:PORT" with this path.
    std::string Address(const std::string& path) const;
    /// What isn't set is "404 Not Found".
    void Set(const std::string& path, Answer answer);
    /// Whole requests, head and body, in order.
    std::vector<std::string> Requests() const;

private:
    void Run();
    void Serve(int connection);

    int listener;
    int port = 0;
    mutable std::mutex mutex;
    std::map<std::string, Answer> answers;
    std::vector<std::string> requests;
    std::vector<std::thread> serving;
    std::thread thread;
};
}
