/*
 * Runs a small HTTP server on the loopback address. One thread accepts connections and starts
 * another for each, which reads one request, sends the prepared answer and closes. The mutex
 * guards the answers and the recorded requests, which the test uses at the same time.
 */
#include "LoopbackServer.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

#include <arpa/inet.h>
#include <cstdlib>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine
{
LoopbackServer::LoopbackServer() : listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    // Keeps clients that heed this variable from sending the requests to a proxy.
    setenv("no_proxy", "127.0.0.1", 1);
    // The port stays 0, so the system picks a free one, which getsockname reads back.
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    bind(listener, reinterpret_cast<sockaddr*>(&place), size);
    listen(listener, 16);
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
    port = ntohs(place.sin_port);
    thread = std::thread([this] { Run(); });
}

LoopbackServer::~LoopbackServer()
{
    shutdown(listener, SHUT_RDWR); // ends accept()
    // Has to end first, since Run adds to the list of threads that is joined next.
    thread.join();
    for (std::thread& one : serving)
        one.join();
    close(listener);
}

std::string LoopbackServer::Address(const std::string& path) const { return "http://127.0.0.1:" + ToText(port) + path; }

void LoopbackServer::Set(const std::string& path, Answer answer)
{
    const std::lock_guard lock(mutex);
    answers[path] = std::move(answer);
}

std::vector<std::string> LoopbackServer::Requests() const
{
    const std::lock_guard lock(mutex);
    return requests;
}

void LoopbackServer::Run()
{
    for (int connection; (connection = accept(listener, nullptr, nullptr)) >= 0;)
        serving.emplace_back([=, this] { Serve(connection); });
}

void LoopbackServer::Serve(int connection)
{
    std::string request;
    char buffer[4096];
    std::size_t expected = std::string::npos;
    for (ssize_t count; request.size() < expected && (count = read(connection, buffer, sizeof buffer)) > 0;)
    {
        request.append(buffer, count);
        const std::size_t body = request.find("\r\n\r\n");
        if (body == std::string::npos)
            continue;
        const std::size_t length = FindIgnoringCase(request, "content-length:");
        // Head, blank line and body: with the blank line at 100 and a length of 7, 111 bytes. 15
        // is the length of "content-length:"; a match behind the head doesn't count.
        expected = body + 4 + (length < body ? std::atoi(request.c_str() + length + 15) : 0);
    }
    const std::vector<std::string_view> words = SplitWords(request);
    Answer answer{.status = "404 Not Found"};
    {
        const std::lock_guard lock(mutex);
        requests.push_back(request);
        if (words.size() > 1)
            if (const auto found = answers.find(std::string(words[1])); found != answers.end())
                answer = found->second;
    }
    // Sleeps without the lock, so that a slow answer doesn't hold up the others.
    std::this_thread::sleep_for(answer.delay);
    // The prepared headers end their own lines, so the "\r\n" behind them is the blank line before
    // the body.
    const std::string reply = "HTTP/1.1 " + answer.status + "\r\nConnection: close\r\nContent-Length: " +
                              ToText(answer.body.size()) + "\r\n" + answer.headers + "\r\n" + answer.body;
    // If the client has gone, the flag makes this fail quietly instead of raising SIGPIPE, which
    // would end the tests.
    send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
    close(connection);
}
}
