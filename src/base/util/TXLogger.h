#pragma once

#include "HXLogLevel.h"
#include "engine/object/Handle.h"

#include <string_view>
#include <typeinfo>

namespace TXSDK::Utils
{
/// The SDK's log lines. Silent until DEBUG is on; LogLevel thins out the information lines.
class TXLogger
{
public:
    /// Who writes a line. Nobody when the object is missing, or destroyed meanwhile.
    class Writer
    {
    public:
        Writer() {}
        template <class T>
        Writer(const T* object) : type(object ? &typeid(*object) : nullptr)
        {
        }
        template <class T>
        Writer(const engine::Handle<T>& object) : Writer(object.Get())
        {
        }

    private:
        friend class TXLogger;
        const std::type_info* type = nullptr;
    };

    static constexpr std::string_view Version = "2.3.0";
    static inline bool DEBUG = false;
    static inline Enums::HXLogLevel LogLevel = Enums::HXLogLevel::NORMAL;

    static void Info(std::string_view message, const Writer& writer = {}) { Info(message, Enums::HXLogLevel::NORMAL, writer); }
    static void Info(std::string_view message, Enums::HXLogLevel logLevel, const Writer& writer = {});
    static void Warning(std::string_view message, const Writer& writer = {});
    /// Three lines around the present call stack.
    static void StackTrace(std::string_view message);

private:
    static std::string Line(std::string_view prefix, std::string_view message, const Writer& writer);
};
}
