#pragma once

#include <map>
#include <memory>
#include <string>

namespace engine
{
class HttpRequest;
struct HttpForm;
struct HttpLimits;

/// libcurl's side of a running request. Only HttpClient uses it.
class HttpTransfer
{
public:
    HttpTransfer(std::string address, const std::map<std::string, std::string>& headers, const HttpLimits& limits);
    ~HttpTransfer();

    void SetBody(std::string bytes);
    void SetForm(const HttpForm& form);
    /// Ends the request with libcurl's result code.
    void Finish(int result);

    void* Handle() const { return handle; }
    /// False once the request has failed or been cancelled.
    bool GoesOn() const;
    const std::shared_ptr<HttpRequest>& Request() const { return request; }

private:
    static std::size_t TakeBody(const char* data, std::size_t one, std::size_t size, void* transfer);
    static std::size_t TakeHeader(const char* data, std::size_t one, std::size_t size, void* transfer);
    /// False when this many more bytes would exceed the size limit.
    bool Accepts(std::size_t size);

    std::shared_ptr<HttpRequest> request;
    std::string problem; ///< our own error message, which goes before libcurl's
    std::size_t left;    ///< bytes that the answer may still have
    std::string body;
    void* handle;
    void* headerList = nullptr;
    void* parts = nullptr;
    char message[256] = {}; ///< libcurl's error message
};
}
