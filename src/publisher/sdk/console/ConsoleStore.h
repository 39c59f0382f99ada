#pragma once

#include "engine/data/Log.h"

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

namespace TXSDK::Testing
{
struct ConsoleMessage
{
    std::string message;
    std::string stackTrace;
    engine::LogType type = engine::LogType::Info;
    std::int64_t number = 0; ///< counted since the start
};

enum class Cut
{
    AtLength,
    AtLineEnds, ///< drops the line breaks; only a line that is too long itself is cut
};

/// Splits a long text into pieces that are quick to lay out, never within a character.
std::vector<std::string> CutText(const std::string& text, Cut cut);

/// Stores the last messages of the log, and turns the newest into lines for the console.
class ConsoleStore
{
public:
    struct Line
    {
        std::string text; ///< with colour tags
        std::int64_t number = 0;
    };

    void Add(const std::string& message, const std::string& stackTrace, engine::LogType type);
    void Clear() { messages.clear(); }
    const std::deque<ConsoleMessage>& Messages() const { return messages; }

    /// With `collapse`, a message that repeats the one before has no line.
    std::vector<Line> Lines(std::size_t count, bool collapse) const;

private:
    std::deque<ConsoleMessage> messages;
    std::int64_t lastNumber = 0;
};

/// Searches for a text from line `last` on, forwards or backwards, and wraps around at the end. −1 if no line has it.
int FindLine(const std::vector<ConsoleStore::Line>& lines, const std::string& text, int last, bool forward);
}
