/*
 * Carries one request through libcurl. The constructor and SetBody or SetForm configure an easy
 * handle, libcurl calls TakeHeader and TakeBody as data arrives, and Finish writes the outcome
 * into the shared HttpRequest. Errors found on this side are kept in problem, which makes GoesOn
 * false and counts before libcurl's result. libcurl holds pointers to this object, its message
 * buffer and its body, so the object must stay at its address until the handle is cleaned up.
 */
#include "HttpTransfer.h"

#include "HttpClient.h"
#include "HttpForm.h"
#include "HttpLimits.h"
#include "HttpRequest.h"
#include "engine/data/Text.h"

#include <curl/curl.h>

namespace engine
{
namespace
{
// The explicit length keeps the null character in the set; without it the set would end there. In
// a header, these characters would end the line or the string early.
bool HasLineBreak(std::string_view text) { return text.find_first_of(std::string_view("\r\n\0", 3)) != std::string_view::npos; }

// Writes the high four bits, then the low four: 0xE4 gives 14 and 4, so "%E4".
std::string Escaped(unsigned char c) { return {'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]}; }

/// Escapes spaces, control characters and non-ASCII bytes, and leaves the rest as it is.
std::string EncodedAddress(std::string_view address)
{
    std::string encoded;
    // Unsigned, so that bytes from 0x80 up compare as large and not as negative. A % passes
    // unchanged, so an address that is already escaped isn't escaped twice.
    for (const unsigned char c : address)
        if (c <= ' ' || c >= 0x7f)
            encoded += Escaped(c);
        else
            encoded.push_back(char(c));
    return encoded;
}
}

std::string PercentEncode(std::string_view text)
{
    std::string encoded;
    // Setting bit 32 turns a capital into its small letter, so one range covers both. "a&b"
    // becomes "a%26b".
    for (const unsigned char c : text)
        if ((c >= '0' && c <= '9') || ((c | 32) >= 'a' && (c | 32) <= 'z') || c == '-' || c == '.' || c == '_' || c == '~')
            encoded.push_back(char(c));
        else
            encoded += Escaped(c);
    return encoded;
}

HttpTransfer::HttpTransfer(std::string address, const std::map<std::string, std::string>& headers, const HttpLimits& limits)
    : request(std::make_shared<HttpRequest>(std::move(address))), left(limits.size), handle(curl_easy_init())
{
    if (HasLineBreak(request->Address()))
        problem = "Malformed address";
    curl_slist* list = curl_slist_append(nullptr, "Expect:"); // else libcurl waits for the server's "100 Continue"
    for (const auto& [name, value] : headers)
    {
        // Only noted here. The set-up goes on, and HttpClient asks GoesOn before it hands the
        // transfer to libcurl.
        if (HasLineBreak(name) || HasLineBreak(value))
            problem = "Malformed header";
        // libcurl takes "Name:" without a value as a wish to leave that header out; "Name;" sends
        // it empty. The list copies the string, so a temporary will do.
        list = curl_slist_append(list, (name + (value.empty() ? ";" : ": ") + value).c_str());
    }
    headerList = list;

    // libcurl copies the address, so the temporary may end with this statement.
    curl_easy_setopt(handle, CURLOPT_URL, EncodedAddress(request->Address()).c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, limits.protocols);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, limits.protocols);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(limits.time.count()));
    // Speed and time belong together: with a silence of 0 both are 0, which switches the check
    // off.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, limits.silence.count() > 0 ? 500L : 0L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, long(limits.silence.count()));
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // else cancelling waits for an unresponsive DNS server
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 20L);
    curl_easy_setopt(handle, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1)); // later versions send no reason such as "Not Found"
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    // Keeps libcurl from using signals, which concern the whole process, for its timeouts.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, list);
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, message);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
}

HttpTransfer::~HttpTransfer()
{
    // The easy handle still refers to the form parts and the header list, so it goes first.
    curl_easy_cleanup(handle);
    curl_mime_free(static_cast<curl_mime*>(parts));
    curl_slist_free_all(static_cast<curl_slist*>(headerList));
}

void HttpTransfer::SetBody(std::string bytes)
{
    // libcurl doesn't copy these bytes, so they are kept in a member that must not change while
    // the request runs. The explicit size lets the body contain null bytes.
    body = std::move(bytes);
    curl_easy_setopt(handle, CURLOPT_POST, 1L);
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.data());
}

void HttpTransfer::SetForm(const HttpForm& form)
{
    if (form.files.empty())
    {
        std::string encoded;
        // The field "a b" with the text "1&2" becomes "a%20b=1%262"; further fields follow after
        // an "&".
        for (const HttpForm::Field& field : form.fields)
            encoded += (encoded.empty() ? "" : "&") + PercentEncode(field.name) + "=" + PercentEncode(field.text);
        return SetBody(std::move(encoded));
    }
    // The parts get copies of names and contents, so the form needn't outlive this call. The mime
    // structure itself must last as long as the transfer, which is why parts keeps it for the
    // destructor.
    curl_mime* mime = curl_mime_init(handle);
    for (const HttpForm::Field& field : form.fields)
    {
        curl_mimepart* part = curl_mime_addpart(mime);
        curl_mime_name(part, field.name.c_str());
        curl_mime_data(part, field.text.data(), field.text.size());
    }
    for (const HttpForm::File& file : form.files)
    {
        // The content type becomes a header line within the part, so the rule for headers applies
        // to it too.
        if (HasLineBreak(file.contentType))
            problem = "Malformed content type";
        curl_mimepart* part = curl_mime_addpart(mime);
        curl_mime_name(part, file.name.c_str());
        curl_mime_data(part, reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
        curl_mime_filename(part, file.fileName.c_str());
        curl_mime_type(part, file.contentType.c_str());
    }
    parts = mime;
    curl_easy_setopt(handle, CURLOPT_MIMEPOST, mime);
}

bool HttpTransfer::GoesOn() const { return problem.empty() && !request->cancelled; }

// Header and body bytes draw on the same allowance. With 10 left, a piece of 4 leaves 6; a
// following piece of 7 is refused and sets the problem, after which nothing more is accepted.
bool HttpTransfer::Accepts(std::size_t size)
{
    if (size > left)
        problem = "The answer is too large";
    left -= std::min(size, left);
    return problem.empty();
}

std::size_t HttpTransfer::TakeBody(const char* data, std::size_t, std::size_t size, void* transfer)
{
    HttpTransfer& self = *static_cast<HttpTransfer*>(transfer);
    // Returning a number other than size makes libcurl abort the transfer, which then reaches
    // Finish with an error code.
    if (self.request.use_count() == 1 || !self.Accepts(size)) // a use count of 1: the caller has dropped the request
        return 0;
    const auto* bytes = reinterpret_cast<const std::byte*>(data);
    std::vector<std::byte>& body = self.request->body;
    body.insert(body.end(), bytes, bytes + size);
    return size;
}

// libcurl passes one complete header line at a time, including the status line and the blank line
// at the end, which has no colon and is skipped.
std::size_t HttpTransfer::TakeHeader(const char* data, std::size_t, std::size_t size, void* transfer)
{
    HttpTransfer& self = *static_cast<HttpTransfer*>(transfer);
    if (!self.Accepts(size))
        return 0;
    HttpRequest& request = *self.request;
    const std::string_view line = Trim({data, size});
    if (line.starts_with("HTTP/"))
        request.headers = {{"STATUS", std::string(line)}}; // drops the headers of a redirect
    else if (const std::size_t colon = line.find(':'); colon != std::string_view::npos)
    {
        std::string& value = request.headers[Upper(line.substr(0, colon))];
        // Repeated fields are joined: "Vary: a" and "Vary: b" give "a, b".
        value.append(value.empty() ? "" : ", ").append(Trim(line.substr(colon + 1)));
    }
    return size;
}

void HttpTransfer::Finish(int result)
{
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    // The order matters: a cancellation or a problem found here often makes libcurl fail as well,
    // and its message would hide the real cause.
    if (request->cancelled)
        request->error = "Cancelled";
    else if (!problem.empty())
        request->error = problem;
    else if (result != CURLE_OK)
        request->error = message[0] ? message : curl_easy_strerror(CURLcode(result));
    else if (status >= 400)
    {
        const std::string& line = request->headers["STATUS"];
        // "HTTP/1.1 404 Not Found" gives "404 Not Found". Without a space, find returns npos,
        // adding 1 wraps to 0, and the whole line is used.
        request->error = line.substr(std::min(line.find(' ') + 1, line.size()));
    }
    // Drops a body that may be cut off. After a status of 400 or more the body is complete and
    // stays readable.
    if (!GoesOn() || result != CURLE_OK)
        request->body.clear();
    request->done = true;
}
}
