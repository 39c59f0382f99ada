/*
 * Runs many HTTP requests on one libcurl multi handle without blocking the frame. Get and Post
 * build an HttpTransfer, Start stores it, and the caller receives only the shared HttpRequest.
 * Update moves the data, finishes transfers and drops them from the list. Http() fetches the
 * shared client and the world's system that calls Update at the beginning of a frame.
 */
#include "HttpClient.h"

#include "HttpRequest.h"
#include "HttpTransfer.h"
#include "engine/data/Services.h"
#include "engine/object/World.h"

#include <algorithm>

#include <curl/curl.h>

namespace engine
{
namespace
{
class HttpTurn : public System
{
    void OnFrameBegin() override { Http().Update(); }
};
}

HttpClient& Http()
{
    // Done on each call and not just when the client is created: the client belongs to the
    // Services, but the system that drives it belongs to the current world.
    World::Current().Get<HttpTurn>();
    std::shared_ptr<HttpClient>& client = Services::Current().http;
    if (!client)
        client = std::make_shared<HttpClient>();
    return *client;
}

HttpClient::HttpClient(const HttpLimits& limits) : limits(limits)
{
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
}

HttpClient::~HttpClient()
{
    // libcurl wants easy handles removed from the multi handle before either is cleaned up.
    // Requests that are still running here are never marked as done.
    for (const std::unique_ptr<HttpTransfer>& transfer : transfers)
        curl_multi_remove_handle(multi, transfer->Handle());
    transfers.clear();
    curl_multi_cleanup(multi);
    curl_global_cleanup();
}

std::shared_ptr<HttpRequest> HttpClient::Get(std::string address, const Headers& headers)
{
    return Start(std::make_unique<HttpTransfer>(std::move(address), headers, limits));
}

std::shared_ptr<HttpRequest> HttpClient::Get(std::string address, const HttpLimits& own)
{
    return Start(std::make_unique<HttpTransfer>(std::move(address), Headers(), own));
}

std::shared_ptr<HttpRequest> HttpClient::Post(std::string address, std::span<const std::byte> body, const Headers& headers)
{
    return Post(std::move(address), std::string_view(reinterpret_cast<const char*>(body.data()), body.size()), headers);
}

std::shared_ptr<HttpRequest> HttpClient::Post(std::string address, std::string_view body, const Headers& headers)
{
    auto transfer = std::make_unique<HttpTransfer>(std::move(address), headers, limits);
    transfer->SetBody(std::string(body));
    return Start(std::move(transfer));
}

std::shared_ptr<HttpRequest> HttpClient::Post(std::string address, const HttpForm& form, const Headers& headers)
{
    auto transfer = std::make_unique<HttpTransfer>(std::move(address), headers, limits);
    transfer->SetForm(form);
    return Start(std::move(transfer));
}

std::shared_ptr<HttpRequest> HttpClient::Start(std::unique_ptr<HttpTransfer> transfer)
{
    // A transfer with a malformed address or header is never given to libcurl, but it is stored
    // all the same, so that its error arrives through Update like any other.
    if (transfer->GoesOn())
        curl_multi_add_handle(multi, transfer->Handle());
    return transfers.emplace_back(std::move(transfer))->Request();
}

void HttpClient::Update()
{
    if (transfers.empty())
        return;
    std::erase_if(transfers, [this](const std::unique_ptr<HttpTransfer>& transfer) {
        if (transfer->GoesOn())
            return false;
        curl_multi_remove_handle(multi, transfer->Handle());
        // CURLE_OK doesn't mean success here: Finish looks at the cancellation and the transfer's
        // own problem first.
        transfer->Finish(CURLE_OK);
        return true;
    });
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi, &left))
    {
        const int result = message->data.result;
        CURL* handle = message->easy_handle; // the message is gone after the next call
        curl_multi_remove_handle(multi, handle);
        // Handles enter and leave the multi handle together with their entry in transfers, so the
        // search finds one.
        const auto done = std::ranges::find(transfers, handle, [](const auto& transfer) { return transfer->Handle(); });
        (*done)->Finish(result);
        transfers.erase(done);
    }
}
}
