/*
 * Keeps commands as finished JSON texts in memory and writes them to one preference as a JSON
 * array. A running count of UTF-16 units lets the size limit be checked without building that
 * array.
 */
#include "PersistentCommandQueue.h"

#include "engine/data/PreferenceStore.h"
#include "engine/data/Unicode.h"

namespace Sevrin::Storage
{
PersistentCommandQueue::PersistentCommandQueue(std::string name) : queueName(std::move(name))
{
    const engine::Json stored = engine::Json::Parse(engine::Preferences().Text(queueName));
    for (const engine::Json& command : stored.AllItems())
    {
        std::string text = command.Write();
        if ((characters + engine::Utf16Length(text)) * 2 > MaxQueueBytes)
            break;
        Push(std::move(text));
    }
    // Push has marked the queue as changed for each loaded command. Only a queue that lost its end
    // here differs from the stored copy.
    changed = commands.size() != stored.Size();
}

PersistentCommandQueue::~PersistentCommandQueue() { Store(); }

void PersistentCommandQueue::Enqueue(const engine::Json& command) { Push(command.Write()); }

void PersistentCommandQueue::Push(std::string command)
{
    characters += engine::Utf16Length(command);
    commands.push_back(std::move(command));
    changed = true;
}

void PersistentCommandQueue::RemoveFirst(std::size_t count)
{
    for (; count > 0 && !commands.empty(); --count)
    {
        // Must subtract exactly what Push added, or the size check in Store() drifts.
        characters -= engine::Utf16Length(commands.front());
        commands.pop_front();
        changed = true;
    }
}

void PersistentCommandQueue::Store()
{
    const std::size_t marks = commands.size() + 1; // commas and brackets
    // At two bytes per unit, the limit allows 524288 units, marks included.
    if (!changed || (characters + marks) * 2 > MaxQueueBytes)
        return;
    std::string list = "[";
    list.reserve(characters + marks);
    for (const std::string& command : commands)
        list += (list.size() > 1 ? "," : "") + command;
    engine::Preferences().SetText(queueName, list + "]");
    engine::Preferences().Save();
    changed = false;
}
}
