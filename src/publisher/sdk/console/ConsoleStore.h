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
    std::int64_t number = 0; ///< since the start
};

enum class Cut
{
    AtLength,
    AtLineEnds, ///< which are left out; only a line that is too long itself is cut
};

/// Pieces of a long text that are quick to lay out. No letter is cut apart.
std::vector<std::string> CutText(const std::string& text, Cut cut);

/// The last messages of the log, and the lines that the console makes of the newest.
class ConsoleStore
{
public:
    struct Line
    {
        std::string text; ///< with marks for its colour
        std::int64_t number = 0;
    };

    void Add(const std::string& message, const std::string& stackTrace, engine::LogType type);
    void Clear() { messages.clear(); }
    const std::deque<ConsoleMessage>& Messages() const { return messages; }

    /// Collapsed: one for messages that repeat the one before.
    std::vector<Line> Lines(std::size_t count, bool collapse) const;

private:
    std::deque<ConsoleMessage> messages;
    std::int64_t lastNumber = 0;
};

/// The line with this text after or before another one; beyond the end it goes on from the other. −1: none has it.
int FindLine(const std::vector<ConsoleStore::Line>& lines, const std::string& text, int last, bool forward);
}
