#pragma once

#include "engine/data/Json.h"

#include <deque>
#include <string>

namespace Sevrin::Storage
{
/// What waits to be sent, oldest first. A copy stands in the preferences, so that it outlives the program: Store() brings it up
/// to date, never during play.
class PersistentCommandQueue
{
public:
    static constexpr std::size_t MaxQueueBytes = 1024 * 1024;

    /// A stored queue that is too long loses its end.
    explicit PersistentCommandQueue(std::string queueName);
    ~PersistentCommandQueue();

    void Enqueue(const engine::Json& command);
    /// The same, for one that is written already.
    void Push(std::string command);
    void RemoveFirst(std::size_t count);
    void Clear() { RemoveFirst(commands.size()); }

    std::size_t ElementCount() const { return commands.size(); }
    /// As JSON text.
    const std::string& operator[](std::size_t index) const { return commands[index]; }

    /// Does nothing when nothing changed. The copy stays as it was while the queue is too long for it.
    void Store();

private:
    const std::string queueName;
    std::deque<std::string> commands;
    std::size_t characters = 0; ///< in UTF-16, of which each counts as two bytes
    bool changed = false;
};
}
