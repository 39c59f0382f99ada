#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

namespace engine
{
/// One question to a server. It may be dropped at any time: what it sends still arrives, the answer is not read.
/// `co_await engine::Answer(request)` waits for it.
class HttpRequest
{
public:
    explicit HttpRequest(std::string address) : address(std::move(address)) {}

    /// As it was asked for.
    const std::string& Address() const { return address; }
    /// Gives it up. Unless it is done already, the connection is closed and the request ends with an error.
    void Cancel() { cancelled = true; }
    /// Never already in the frame in which it was started.
    bool IsDone() const { return done; }
    /// Empty after a success. A status of 400 or more is an error too, such as "404 Not Found".
    const std::string& Error() const { return error; }

    /// Only what arrived whole.
    const std::vector<std::byte>& Body() const { return body; }
    /// The body as UTF-8, without a mark at its start.
    std::string Text() const;
    /// For answers that are read at once, such as a list or a form: empty after an error, and when reading it would hold up
    /// the frame.
    std::string ShortText() const;
    /// The answer's header fields, names in capitals; the status line is "STATUS".
    const std::map<std::string, std::string>& Headers() const { return headers; }

private:
    friend class HttpTransfer;

    std::string address;
    std::string error;
    std::vector<std::byte> body;
    std::map<std::string, std::string> headers;
    bool cancelled = false;
    bool done = false;
};
}
