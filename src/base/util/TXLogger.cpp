/*
 * Builds log lines and passes them to the engine's log while DEBUG is on. Info and Warning share
 * Line, which puts the prefix first, then the writer's class if there is one, then the message.
 */
#include "TXLogger.h"

#include "engine/data/Log.h"
#include "engine/data/StackTrace.h"

namespace TXSDK::Utils
{
namespace Enums
{
void Describe(engine::Names<HXLogLevel>& names)
{
    names.Add<HXLogLevel::LOW, HXLogLevel::NORMAL, HXLogLevel::HIGH, HXLogLevel::HIGHER, HXLogLevel::HIGHEST>();
}
}

std::string TXLogger::Line(std::string_view prefix, std::string_view message, const Writer& writer)
{
    std::string line(prefix);
    if (writer.type)
        line += engine::ClassName(*writer.type) + " : ";
    return line.append(message);
}

void TXLogger::Info(std::string_view message, Enums::HXLogLevel logLevel, const Writer& writer)
{
    // A message at LogLevel itself passes too. Warnings have no level and depend on DEBUG alone.
    if (DEBUG && logLevel >= LogLevel)
        engine::Log().Info(Line("INFO : ", message, writer));
}

void TXLogger::Warning(std::string_view message, const Writer& writer)
{
    if (DEBUG)
        engine::Log().Warning(Line("WARN : ", message, writer));
}

void TXLogger::StackTrace(std::string_view message)
{
    // Leaves before the stack is collected, so a silent log costs no stack walk.
    if (!DEBUG)
        return;
    engine::Log().Info("-----------START STACK TRACE :: " + std::string(message) + "--------------");
    engine::Log().Info("stack trace to string = " + engine::StackTrace());
    engine::Log().Info("-----------END STACK TRACE-------------------------------");
}
}
