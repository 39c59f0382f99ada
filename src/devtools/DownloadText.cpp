#include "DownloadText.h"

#include "engine/net/AnswerWithin.h"
#include "engine/net/HttpClient.h"
#include "publisher/common/XmlLoader.h"

namespace TXSDK::Testing
{
engine::Routine DownloadText(std::string url, std::size_t largest, std::function<void(const DownloadedText&)> end)
{
    engine::HttpLimits limits;
    limits.size = largest;
    const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(url, limits);
    co_await engine::AnswerWithin(request, XmlLoader::Timeout());
    if (!request->IsDone())
    {
        request->Cancel();
        co_return end({.error = "no answer"});
    }
    end({request->Error().empty() ? request->Text() : "", request->Error()});
}
}
