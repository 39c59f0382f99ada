#pragma once

#include "engine/data/Json.h"

#include <deque>
#include <string>

namespace Sevrin::Storage
{
/// Commands waiting to be sent, oldest first. Store() saves them in the preferences, so that they survive a restart; it isn't called during
/// gameplay.
class PersistentCommandQueue
{
public:
    static constexpr std::size_t MaxQueueBytes = 1024 * 1024;

    /// Loads the stored queue. If that is too long, its end is dropped.
    explicit PersistentCommandQueue(std::string queueName);
    ~PersistentCommandQueue();

    void Enqueue(const engine::Json& command);
    /// The same for a command that is already JSON text.
    void Push(std::string command);
    void RemoveFirst(std::size_t count);
    void Clear() { RemoveFirst(commands.size()); }

    std::size_t ElementCount() const { return commands.size(); }
    /// As JSON text.
    const std::string& operator[](std::size_t index) const { return commands[index]; }

    /// Does nothing if nothing has changed. A queue that is too long isn't saved; the old copy stays.
    void Store();

private:
    const std::string queueName;
    std::deque<std::string> commands;
    std::size_t characters = 0; ///< in UTF-16 code units, each of which counts as two bytes
    bool changed = false;
};
}
