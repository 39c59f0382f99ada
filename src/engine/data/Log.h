#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
enum class LogType
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Info = 3,
    Exception = 4,
};

/// The program's log. Lines go to standard error and to all listeners.
class LogWriter
{
public:
    using Listener = std::function<void(const std::string& message, const std::string& stackTrace, LogType type)>;

    virtual ~LogWriter() = default;

    /// `context` describes the object that the line is about, if there is one.
    void Info(std::string_view message, std::string_view context = {}) { Write(LogType::Info, message, context); }
    void Warning(std::string_view message, std::string_view context = {}) { Write(LogType::Warning, message, context); }
    void Error(std::string_view message, std::string_view context = {}) { Write(LogType::Error, message, context); }
    void Exception(std::string_view message, std::string_view context = {}) { Write(LogType::Exception, message, context); }

    /// Calls `listener` immediately for every line, except for lines that a listener writes itself. Returns a number for StopListening.
    int Listen(Listener listener);
    void StopListening(int number);

protected:
    virtual void Print(LogType type, std::string_view message, std::string_view context);

private:
    void Write(LogType type, std::string_view message, std::string_view context);

    struct Entry
    {
        int number;
        Listener listener;
    };
    std::vector<Entry> listeners;
    int lastNumber = 0;
    bool telling = false;
};

LogWriter& Log();
}
