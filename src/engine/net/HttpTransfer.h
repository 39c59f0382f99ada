#pragma once

#include <map>
#include <memory>
#include <string>

namespace engine
{
class HttpRequest;
struct HttpForm;
struct HttpLimits;

/// The library's side of a request that is under way. Used by HttpClient alone.
class HttpTransfer
{
public:
    HttpTransfer(std::string address, const std::map<std::string, std::string>& headers, const HttpLimits& limits);
    ~HttpTransfer();

    void SetBody(std::string bytes);
    void SetForm(const HttpForm& form);
    /// Gives the library's result code to the request.
    void Finish(int result);

    void* Handle() const { return handle; }
    /// False when nothing can be sent at all, and once the request was given up.
    bool GoesOn() const;
    const std::shared_ptr<HttpRequest>& Request() const { return request; }

private:
    static std::size_t TakeBody(const char* data, std::size_t one, std::size_t size, void* transfer);
    static std::size_t TakeHeader(const char* data, std::size_t one, std::size_t size, void* transfer);
    /// False when this would be more than an answer may have.
    bool Accepts(std::size_t size);

    std::shared_ptr<HttpRequest> request;
    std::string problem; ///< ours, in place of the library's words
    std::size_t left;    ///< bytes that the answer may still have
    std::string body;
    void* handle;
    void* headerList = nullptr;
    void* parts = nullptr;
    char message[256] = {}; ///< the library's words for what went wrong
};
}
