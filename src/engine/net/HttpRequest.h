#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

namespace engine
{
/// An HTTP request. Its caller may drop it at any time: it is still sent, but the answer isn't read. `co_await engine::Answer(request)`
/// waits for it.
class HttpRequest
{
public:
    explicit HttpRequest(std::string address) : address(std::move(address)) {}

    /// As requested, before any redirect.
    const std::string& Address() const { return address; }
    /// Unless the request is already done, closes the connection and ends it with an error.
    void Cancel() { cancelled = true; }
    /// Never true in the frame in which the request was started.
    bool IsDone() const { return done; }
    /// Empty after a success. A status of 400 or more is an error too, such as "404 Not Found".
    const std::string& Error() const { return error; }

    /// Empty unless the answer arrived completely.
    const std::vector<std::byte>& Body() const { return body; }
    /// The body as UTF-8, without a byte order mark.
    std::string Text() const;
    /// For answers that are parsed at once, such as a list or a form: empty after an error, and if the answer is so long that parsing it
    /// would hold up the frame.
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
