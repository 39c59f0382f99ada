#pragma once

#include "HttpLimits.h"

#include <cstddef>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class HttpRequest;
class HttpTransfer;
struct HttpForm;

/// Sends HTTP requests, many at a time, within HttpLimits. Follows redirects as a browser does.
class HttpClient
{
public:
    using Headers = std::map<std::string, std::string>;

    explicit HttpClient(const HttpLimits& limits = {});
    ~HttpClient();
    HttpClient(const HttpClient&) = delete;
    HttpClient& operator=(const HttpClient&) = delete;

    std::shared_ptr<HttpRequest> Get(std::string address, const Headers& headers = {});
    std::shared_ptr<HttpRequest> Get(std::string address, const HttpLimits& own);
    std::shared_ptr<HttpRequest> Post(std::string address, std::span<const std::byte> body, const Headers& headers = {});
    std::shared_ptr<HttpRequest> Post(std::string address, std::string_view body, const Headers& headers = {});
    std::shared_ptr<HttpRequest> Post(std::string address, const HttpForm& form, const Headers& headers = {});

    /// Drives the requests: they only progress and finish in here. A world calls it once a frame for Http().
    void Update();

private:
    std::shared_ptr<HttpRequest> Start(std::unique_ptr<HttpTransfer> transfer);

    const HttpLimits limits;
    void* multi; ///< libcurl's multi handle
    std::vector<std::unique_ptr<HttpTransfer>> transfers;
};

HttpClient& Http();

/// Letters, digits and -._~ stay, the rest becomes %XX.
std::string PercentEncode(std::string_view text);
}
