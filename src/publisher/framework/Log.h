#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

// The publisher's log, with categories and several outputs. The game uses the one in engine/data/Log.h.
namespace Velmora
{
/// Can be combined into a mask.
enum class Severity : unsigned
{
    None = 0,
    Info = 1,
    Warning = 2,
    Error = 4,
    All = 7,
};

/// Which messages an output accepts from one part of the program.
struct CategoryConfig
{
    std::string category; ///< "Namespace.Class.Method", or its beginning up to a dot
    Severity logTypeFilter = Severity::All;
    unsigned minimumPriority = 0;

    bool operator==(const CategoryConfig&) const = default;
};

class ILoggerOutput
{
public:
    virtual ~ILoggerOutput() = default;
    virtual void Log(const std::string& message, unsigned priority, Severity severity) = 0;
};

/// Writes to the program's log.
class KeltoOutput : public ILoggerOutput
{
public:
    void Log(const std::string& message, unsigned priority, Severity severity) override;
};

struct LoggerOutputConfig
{
    std::shared_ptr<ILoggerOutput> output;
    std::vector<CategoryConfig> Categories; ///< the most specific match counts; messages without a match are accepted
    Severity TypeFilter = Severity::All;

    bool operator==(const LoggerOutputConfig&) const = default;
};

/// "void A::B::M(int)" belongs to A, A.B and A.B.M.
std::vector<std::string> CategoriesOf(std::string_view function);

/// Sends each message to the outputs that accept it, or to the program's log if there are no outputs.
class Logger
{
public:
    using Message = std::function<std::string()>; ///< only called if an output accepts the message

    void Add(LoggerOutputConfig config);
    void Write(Severity severity, unsigned priority, const std::source_location& from, const Message& message);

private:
    std::vector<LoggerOutputConfig> outputs;
};

/// A text, and the function that logs it.
struct LogText
{
    template <std::convertible_to<std::string_view> T>
    LogText(const T& text, std::source_location from = std::source_location::current()) : text(text), from(from)
    {
    }

    std::string_view text;
    std::source_location from;
};

/// Writes to the log for this framework and code that uses it. {0}, {1}, … in a format are replaced by the arguments.
class Log
{
public:
    static void Info(LogText message, unsigned priority = 0) { Write(Severity::Info, message, priority, {}); }
    static void Warning(LogText message, unsigned priority = 0) { Write(Severity::Warning, message, priority, {}); }
    static void Error(LogText message, unsigned priority = 0) { Write(Severity::Error, message, priority, {}); }
    static void InfoFormat(LogText format, const std::vector<std::string>& arguments, unsigned priority = 0)
    {
        Write(Severity::Info, format, priority, &arguments);
    }
    static void WarningFormat(LogText format, const std::vector<std::string>& arguments, unsigned priority = 0)
    {
        Write(Severity::Warning, format, priority, &arguments);
    }
    static void ErrorFormat(LogText format, const std::vector<std::string>& arguments, unsigned priority = 0)
    {
        Write(Severity::Error, format, priority, &arguments);
    }

private:
    static void Write(Severity severity, const LogText& text, unsigned priority, const std::vector<std::string>* arguments);
};
}
