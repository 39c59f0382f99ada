/*
 * Writes each log line to standard error first and then passes the message to the listeners. The
 * printed line is stripped of control characters, while listeners get the message as it came. The
 * `telling` flag keeps a listener that logs from calling the listeners again without end.
 */
#include "Log.h"

#include "StackTrace.h"
#include "Unicode.h"

#include <cstdio>

namespace engine
{
namespace
{
/// Replaces control characters, with which texts from servers and files could manipulate the terminal.
std::string WithoutControls(std::string_view text)
{
    std::string plain;
    while (!text.empty())
    {
        const char32_t character = TakeCharacter(text);
        // The second range covers DEL and the control characters U+0080 to U+009F, some of which
        // terminals also obey.
        const bool isControl = character < 0x20 || (character >= 0x7F && character < 0xA0);
        AppendCharacter(plain, isControl && character != '\n' && character != '\t' ? U'\uFFFD' : character);
    }
    return plain;
}
}

int LogWriter::Listen(Listener listener)
{
    // Numbers count up from 1 and aren't given out again after a removal, so an outdated one can't
    // remove a newer listener.
    listeners.push_back({++lastNumber, std::move(listener)});
    return lastNumber;
}

void LogWriter::StopListening(int number)
{
    std::erase_if(listeners, [=](const Entry& entry) { return entry.number == number; });
}

void LogWriter::Write(LogType type, std::string_view message, std::string_view context)
{
    Print(type, message, context);
    if (telling || listeners.empty())
        return;
    telling = true;
    const bool isError = type == LogType::Error || type == LogType::Exception;
    // Only errors and exceptions get a stack trace appended; for other types listeners receive
    // just the context.
    const std::string stackTrace = isError ? std::string(context) + "\n" + StackTrace() : std::string(context);
    const std::vector<Entry> snapshot = listeners; // a listener may remove itself
    for (const Entry& entry : snapshot)
        entry.listener(std::string(message), stackTrace, type);
    telling = false;
}

void LogWriter::Print(LogType type, std::string_view message, std::string_view context)
{
    // Indexed by the value of LogType, so the order must match the enum; Info, at 3, has no
    // prefix.
    static constexpr const char* prefixes[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
    std::string line = prefixes[int(type)];
    line.append(message);
    if (!context.empty())
        line.append(" [").append(context).append("]");
    line.push_back('\n');
    // Cleaning the whole line covers the context as well. It also replaces zero characters, at
    // which fputs would stop.
    std::fputs(WithoutControls(line).c_str(), stderr);
}
}
