/*
 * Serves HTTP on the loopback address, with one thread that accepts connections and another for
 * each connection. Run hands a connection to Serve, which reads one request, records it, chooses
 * an answer, sends it and closes. The mutex guards the answers and the recorded requests and is
 * held while the callbacks run; delays and sending happen outside it, so a slow answer doesn't
 * hold up the others. Stop sets isEnding, which the waiting loops watch, and joins the threads.
 */
#include "LoopbackServer.h"

#include "engine/data/File.h"
#include "engine/data/Number.h"
#include "engine/data/Path.h"
#include "engine/data/Text.h"

#include <cstdlib>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace engine
{
LoopbackServer::LoopbackServer(std::string folder, int wanted)
    : folder(std::move(folder)), listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    // HTTP clients in this process that honour this variable, such as curl, then connect directly
    // even where a proxy is set. It replaces an earlier value.
    setenv("no_proxy", "127.0.0.1", 1);
    const int again = 1; // lets a new server use the port of the last one at once
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
    sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(wanted), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    if (bind(listener, reinterpret_cast<sockaddr*>(&place), size) != 0 || listen(listener, 16) != 0)
    {
        close(listener);
        throw std::system_error(errno, std::generic_category(), "port " + ToText(wanted));
    }
    // For port 0 the system has chosen a port during bind(), and this reads which one.
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
    port = ntohs(place.sin_port);
    // Started last, once the listener and port that it needs are ready.
    thread = std::thread([this] { Run(); });
}

LoopbackServer::~LoopbackServer()
{
    // The threads must have ended before the descriptor is closed, since the system may give its
    // number to another file.
    Stop();
    close(listener);
}

void LoopbackServer::Stop()
{
    // Only the first call goes on. The destructor calls this again after an explicit Stop(), and
    // joining a thread twice would throw.
    if (isEnding.exchange(true))
        return;
    shutdown(listener, SHUT_RDWR); // ends accept()
    // The accepting thread is joined first because it adds to serving; after that the list no
    // longer changes.
    thread.join();
    for (std::thread& one : serving)
        one.join();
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

std::vector<std::string> LoopbackServer::Asked() const
{
    std::vector<std::string> paths;
    // The second word of "GET /a?b=1 HTTP/1.1" is "/a?b=1". A request with fewer than two words is
    // left out, so this list can be shorter than Requests().
    for (const std::string& request : Requests())
        if (const std::vector<std::string_view> words = SplitWords(request); words.size() > 1)
            paths.emplace_back(words[1]);
    return paths;
}

// The caller must hold the mutex for as long as it uses the pointer, since Set() can replace the
// answer.
const LoopbackServer::Answer* LoopbackServer::Prepared(const std::string& path) const
{
    // The full path goes first, so "/a?x=1" can have an answer of its own before "/a" is tried.
    for (const std::string& key : {path, path.substr(0, path.find('?'))})
        if (const auto found = answers.find(key); found != answers.end())
            return &found->second;
    return nullptr;
}

LoopbackServer::Answer LoopbackServer::AnswerTo(const std::string& path) const
{
    if (const Answer* prepared = Prepared(path))
        return *prepared;
    // Drops the leading slash and the query: "/a/b?x" becomes "a/b". In the text, "{server}"
    // becomes this server's address, so files can refer to it whatever the port is.
    if (const std::optional<std::string> file = folder.empty() ? std::nullopt : PathInside(folder, path.substr(1, path.find('?') - 1)))
        if (std::optional<std::string> text = ReadText(*file))
            return {.body = ReplaceAll(std::move(*text), "{server}", Address(""))};
    return {.status = "404 Not Found"};
}

void LoopbackServer::Run()
{
    // Ends when accept() fails, which Stop() brings about. The descriptor is captured by value,
    // since the loop variable changes with the next connection.
    for (int connection; (connection = accept(listener, nullptr, nullptr)) >= 0;)
        serving.emplace_back([=, this] { Serve(connection); });
}

/// Waits for a request. False if the server ends first, since a program may keep a connection open without using it.
bool LoopbackServer::HearsMore(int connection) const
{
    pollfd asker{connection, POLLIN, 0};
    // Looks at isEnding after each 20 ms without data. A closed connection also ends the wait, and
    // the read() that follows then reports it.
    while (poll(&asker, 1, 20) == 0)
        if (isEnding)
            return false;
    return true;
}

void LoopbackServer::Serve(int connection)
{
    std::string request;
    char buffer[4096];
    // The length is unknown until the head is complete, and until then this value keeps the loop
    // reading.
    std::size_t expected = std::string::npos;
    for (ssize_t count; request.size() < expected && HearsMore(connection) && (count = read(connection, buffer, sizeof buffer)) > 0;)
    {
        request.append(buffer, count);
        const std::size_t body = request.find("\r\n\r\n");
        if (body == std::string::npos)
            continue;
        const std::size_t length = FindIgnoringCase(request, "content-length:");
        // With the blank line at 40 and a content length of 5, the request is complete at 40 + 4 +
        // 5 = 49 bytes. The 15 skips "content-length:" itself. A match inside the body is ignored,
        // and without the header the body counts as empty.
        expected = body + 4 + (length < body ? std::atoi(request.c_str() + length + 15) : 0);
    }
    const std::vector<std::string_view> words = SplitWords(request);
    Answer answer{.status = "400 Bad Request"};
    {
        const std::lock_guard lock(mutex);
        requests.push_back(request);
        // The mutex is held and isn't recursive, so neither callback may call Set(), Requests() or
        // Asked(): that would block forever.
        if (onRequest)
            onRequest(request);
        if (words.size() > 1 && words[1].starts_with("/"))
        {
            const std::string path(words[1]);
            // A prepared answer comes before the callback, and the callback before the folder.
            const std::optional<Answer> own = this->answer && !Prepared(path) ? this->answer(request) : std::nullopt;
            answer = own ? *own : AnswerTo(path);
        }
    }
    std::this_thread::sleep_for(answer.delay);
    if (answer.isSilent)
    {
        // Holds the connection until the client sends more, closes it, or the server ends.
        HearsMore(connection);
        close(connection);
        return;
    }
    // With a body of 10 bytes and 5 missing, 15 are announced and the connection closes after 10.
    // An endless answer has no length, so its client reads until the connection closes.
    const std::string length = answer.isEndless ? "" : "Content-Length: " + ToText(answer.body.size() + answer.missing) + "\r\n";
    std::string reply = "HTTP/1.1 " + answer.status + "\r\nConnection: close\r\n" + length + answer.headers + "\r\n" + answer.body;
    // The slow way sends single bytes and gives up when the server ends. The other sends the head
    // once, and an endless answer then repeats only the body until sending fails. MSG_NOSIGNAL
    // turns a closed connection into an error instead of a signal that would end the program.
    if (answer.pause > std::chrono::milliseconds())
        for (std::size_t i = 0; i < reply.size() && !isEnding && send(connection, &reply[i], 1, MSG_NOSIGNAL) > 0; ++i)
            std::this_thread::sleep_for(answer.pause);
    else
        while (send(connection, reply.data(), reply.size(), MSG_NOSIGNAL) > 0 && answer.isEndless)
            reply = answer.body;
    close(connection);
}
}
