#pragma once

#include "PersistentCommandQueue.h"
#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace Sevrin::Sender
{
/// Sends the queued commands, up to 49 at a time, once the player's consent allows it. Every failure in a row makes the delay longer. If
/// the player refuses consent, the queued commands are deleted.
class Sender : public engine::Component
{
public:
    static constexpr std::size_t BulkSize = 49;

    /// `target` is the service's address, without a trailing slash.
    void Start(const std::string& target, std::shared_ptr<Storage::PersistentCommandQueue> commandQueue);

protected:
    void OnLateUpdate() override;
    void OnQuit() override;

private:
    using Batch = std::vector<std::string>;

    engine::Routine APISendLoop();
    engine::Routine SendDirectly(Batch commands);
    /// Sends all commands to the publisher's proxy, and to the service those that this player's sampling allows.
    engine::Routine SendByProxy(Batch commands);
    void PutBackWhatComesAgain(const Batch& commands, const engine::Json& results);

    std::string httpTarget;
    std::shared_ptr<Storage::PersistentCommandQueue> queue;
    int consecutiveFailedRequests = 0;
};

/// In seconds, after this many failures in a row.
float DelayAfterFailures(int consecutiveFailedRequests);
}
