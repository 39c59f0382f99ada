#pragma once

#include "HXLogLevel.h"
#include "engine/object/Handle.h"

#include <string_view>
#include <typeinfo>

namespace TXSDK::Utils
{
/// The SDK's log. Silent unless DEBUG is on; LogLevel filters the information lines.
class TXLogger
{
public:
    /// The object that writes a line. Empty if it is missing or destroyed.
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
    /// Logs the current call stack between two marker lines.
    static void StackTrace(std::string_view message);

private:
    static std::string Line(std::string_view prefix, std::string_view message, const Writer& writer);
};
}
