/*
 * Keeps the newest log messages, cut into pieces of limited length, and prepares them for display
 * and search. Each piece gets a rising number on arrival, which still identifies it after older
 * ones have dropped out. Lines builds coloured texts from the end of the store, and FindLine
 * searches those texts.
 */
#include "ConsoleStore.h"

#include "engine/data/Text.h"

#include <algorithm>

namespace TXSDK::Testing
{
std::vector<std::string> CutText(const std::string& text, Cut cut)
{
    constexpr std::size_t longest = 8192;
    std::vector<std::string> pieces;
    std::size_t begin = 0;
    // Runs at least once, so an empty text gives one empty piece. Cut by length alone, 20000 bytes
    // of plain ASCII give pieces of 8192, 8192 and 3616.
    do
    {
        std::size_t end = std::min(begin + longest, text.size());
        const std::size_t lineEnd = cut == Cut::AtLineEnds && end < text.size() ? text.rfind('\n', end) : text.npos;
        if (lineEnd != text.npos && lineEnd >= begin)
        {
            pieces.push_back(text.substr(begin, lineEnd - begin));
            begin = lineEnd + 1;
            continue;
        }
        // Steps back over UTF-8 continuation bytes to the start of the character. A character has
        // at most three of them, so the limit of four steps is enough, and it keeps pieces long
        // even if the bytes aren't UTF-8.
        while (end < text.size() && end > begin + longest - 4 && (text[end] & 0xc0) == 0x80) // within a character
            --end;
        pieces.push_back(text.substr(begin, end - begin));
        begin = end;
    } while (begin < text.size());
    return pieces;
}

void ConsoleStore::Add(const std::string& message, const std::string& stackTrace, engine::LogType type)
{
    constexpr std::size_t msgStorageLimit = 800;
    for (std::string& piece : CutText(message, Cut::AtLength))
        messages.push_back({std::move(piece), stackTrace, type, ++lastNumber});
    while (messages.size() > msgStorageLimit)
        messages.pop_front();
}

std::vector<ConsoleStore::Line> ConsoleStore::Lines(std::size_t count, bool collapse) const
{
    using enum engine::LogType;
    // With 500 messages and a count of 200, starts at 300; with fewer messages than the count, at
    // 0.
    const std::size_t first = messages.size() - std::min(count, messages.size());
    std::vector<Line> lines;
    for (std::size_t k = first; k < messages.size(); ++k)
    {
        const ConsoleMessage& message = messages[k];
        // Compares with the stored neighbour, so a run of equal messages leaves only its first.
        // The count applies before this, so there can be fewer lines than asked for.
        if (collapse && k > first && message.message == messages[k - 1].message)
            continue;
        const std::string text = "[" + std::to_string(k) + "] " + message.message;
        const bool isError = message.type == Error || message.type == Exception;
        lines.push_back({isError                   ? "<color=red><b>" + text + "</b></color>"
                         : message.type == Warning ? "<color=yellow>" + text + "</color>"
                                                   : text,
                         message.number});
    }
    return lines;
}

int FindLine(const std::vector<ConsoleStore::Line>& lines, const std::string& text, int last, bool forward)
{
    const int count = int(lines.size());
    if (text.empty() || count == 0)
        return -1;
    int at = last >= 0 && last < count ? last : forward ? -1 : count;
    for (int looked = 0; looked < count; ++looked)
    {
        // Adding count keeps the value from going negative: with 5 lines, backwards from 0 gives
        // (0 − 1 + 5) % 5 = 4.
        at = (at + (forward ? 1 : -1) + count) % count;
        if (engine::ContainsIgnoringCase(lines[std::size_t(at)].text, text))
            return at;
    }
    return -1;
}
}
