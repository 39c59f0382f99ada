#pragma once

#include "PersistentCommandQueue.h"
#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace Sevrin::Sender
{
/// Delivers what is in the queue, up to 49 commands at a time, as soon as the player's answer allows it. After failures it
/// waits longer and longer. What the player refuses to have told is deleted.
class Sender : public engine::Component
{
public:
    static constexpr std::size_t BulkSize = 49;

    /// The service's address, without a slash at its end.
    void Start(const std::string& target, std::shared_ptr<Storage::PersistentCommandQueue> commandQueue);

protected:
    void OnLateUpdate() override;
    void OnQuit() override;

private:
    using Batch = std::vector<std::string>;

    engine::Routine APISendLoop();
    engine::Routine SendDirectly(Batch commands);
    /// The publisher's proxy gets all; the service those that this player's sampling lets through.
    engine::Routine SendByProxy(Batch commands);
    void PutBackWhatComesAgain(const Batch& commands, const engine::Json& results);

    std::string httpTarget;
    std::shared_ptr<Storage::PersistentCommandQueue> queue;
    int consecutiveFailedRequests = 0;
};

/// In seconds, after so many failures in a row.
float DelayAfterFailures(int consecutiveFailedRequests);
}
