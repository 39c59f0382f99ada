/*
 * Runs one endless routine that takes batches from the front of the command queue and posts them,
 * either directly to the service or to the publisher's proxy first. A batch is a copy: its
 * commands leave the queue only after success, so a failed batch is sent again. The queue is
 * shared with the Sevrin client, which appends to it at any time. OnLateUpdate saves the queue and
 * empties it when consent is refused.
 */
#include "Sender.h"

#include "ExponeaProvider.h"
#include "Sevrin.h"
#include "base/util/TXLogger.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/common/HubrexBase.h"

#include <algorithm>
#include <cmath>

using TXSDK::Utils::TXLogger;

namespace Sevrin::Sender
{
namespace
{
const engine::Registered<Sender> registered;

bool MaySend()
{
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    return consents && consents->IsCountryKnown() && consents->HasConsent(ConsentManager::ConsentType::analytics);
}

/// Customer updates are always sent, events only if the player's sampling allows it.
bool IsCommandSampled(const std::string& command)
{
    const engine::Json json = engine::Json::Parse(command);
    // The name and the type are those that Sevrin writes in Schedule and Track; a change there
    // must be made here too.
    if (json["name"].Text() != "crm/events")
        return true;
    const engine::Json& type = json["data"]["type"];
    if (type.IsText())
        return ExponeaProvider::ShouldSentEvent(type.Text());
    engine::Log().Info("Sender :: IsCommandSampled :: ERROR WHILE PARSING COMMAND");
    engine::Log().Info(std::string("Sender :: IsCommandSampled :: its type is ") + type.KindName());
    return true;
}

std::shared_ptr<engine::HttpRequest> Post(const std::string& url, const std::vector<std::string>& commands, bool withProjectId)
{
    const std::string token = HubrexBase::GetParameter("exponea_token");
    std::string body = "{\"commands\":[";
    // The commands are JSON already and are joined as they are. Comparing addresses finds the
    // first one, even if two commands have the same text.
    for (const std::string& command : commands)
        body += (&command == &commands.front() ? "" : ",") + command;
    body += "]" + (withProjectId ? ",\"project_id\":" + engine::Json(token).Write() : "") + "}";
    if (TXLogger::DEBUG) // testers read and mail this log, so the token is masked
        TXLogger::Info("Sender :: CreateAPISendRequest :: " + (token.empty() ? body : engine::ReplaceAll(body, token, "***")));
    return engine::Http().Post(url, body, {{"Content-type", "application/json"}});
}
}

float DelayAfterFailures(int consecutiveFailedRequests)
{
    constexpr float longest = 1197;
    // The delay grows quickly at first and then ever more slowly: 3 seconds after no failure, 9
    // after 3 failures, 27 after 8. From 41 failures on, the upper limit applies.
    return std::min(longest, std::pow(3.0f, std::sqrt(float(consecutiveFailedRequests + 1))));
}

void Sender::Start(const std::string& target, std::shared_ptr<Storage::PersistentCommandQueue> commandQueue)
{
    httpTarget = target + "/bulk";
    queue = std::move(commandQueue);
    StartRoutine(APISendLoop(), "send");
}

engine::Routine Sender::APISendLoop()
{
    while (true)
    {
        // Checked again before every batch, so a consent that is withdrawn stops the next one.
        co_await engine::Until([] { return MaySend(); });
        Batch commands;
        for (std::size_t i = 0; i < std::min(queue->ElementCount(), BulkSize); ++i)
            commands.push_back((*queue)[i]);
        if (!commands.empty())
            co_await (HubrexBase::GetParameter("HX_BG_TURN_ON") == "TRUE" ? SendByProxy(commands) : SendDirectly(commands));
        // A backlog is sent batch after batch without a pause. An empty queue is looked at again
        // after 3 seconds if no failure is counted.
        const bool hasMore = consecutiveFailedRequests == 0 && queue->ElementCount() > 0;
        co_await (hasMore ? engine::NextFrame() : engine::RealSeconds(DelayAfterFailures(consecutiveFailedRequests)));
    }
}

engine::Routine Sender::SendDirectly(Batch commands)
{
    const std::shared_ptr<engine::HttpRequest> request = Post(httpTarget, commands, false);
    co_await engine::Answer(request);
    const engine::Json answer = engine::Json::Parse(request->ShortText());
    if (answer["success"] != engine::Json(true))
    {
        ++consecutiveFailedRequests;
        co_return;
    }
    consecutiveFailedRequests = 0;
    // New commands are appended at the end during the wait, so the first ones are still those of
    // this batch.
    queue->RemoveFirst(commands.size());
    PutBackWhatComesAgain(commands, answer["results"]);
}

void Sender::PutBackWhatComesAgain(const Batch& commands, const engine::Json& results)
{
    // Results belong to commands by position. Commands beyond the end of a shorter list count as
    // done.
    for (std::size_t i = 0; i < std::min(commands.size(), results.Size()); ++i)
        if (engine::EqualIgnoringCase(results[i]["status"].Text(), "retry"))
            queue->Push(commands[i]);
}

engine::Routine Sender::SendByProxy(Batch commands)
{
    const std::shared_ptr<engine::HttpRequest> request = Post(HubrexBase::GetParameter("HX_ANALYTICS_BULK_URL"), commands, true);
    co_await engine::Answer(request);
    // Only a transport error counts as a failure here; the content of the proxy's answer isn't
    // looked at.
    if (request->Error().empty())
    {
        Batch sampled;
        std::ranges::copy_if(commands, std::back_inserter(sampled), IsCommandSampled);
        Post(httpTarget, sampled, false); // only after the proxy's success: a batch that is sent again must not count twice
        queue->RemoveFirst(commands.size());
        co_return;
    }
    if (const auto status = request->Headers().find("STATUS"); status != request->Headers().end())
        engine::Log().Info("Sender :: APISendLoop :: ErrorCode :: " + status->second);
    ++consecutiveFailedRequests;
}

/// Saves the queue once per frame at most, and never during gameplay.
void Sender::OnLateUpdate()
{
    if (!queue)
        return;
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    // Asks for a refusal and not for a missing consent: while the player hasn't decided, the
    // commands stay queued and MaySend() holds them back.
    if (queue->ElementCount() > 0 && consents && consents->IsRefused(ConsentManager::ConsentType::analytics))
    {
        queue->Clear();
        Sevrin::ForgetIdentity();            // the player may agree later
        StartRoutine(APISendLoop(), "send"); // replaces a loop that may still wait for the answer to deleted commands
    }
    if (HubrexBase::GetGameState() != HXGameState::gameplay)
        queue->Store();
}

void Sender::OnQuit()
{
    // Saves what has gathered during gameplay, when OnLateUpdate doesn't save.
    if (queue)
        queue->Store();
}
}
