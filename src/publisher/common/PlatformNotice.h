#pragma once

#include "base/util/TXLogger.h"
#include "engine/data/Log.h"

/// Log messages for operations that this platform doesn't support. Info and Warning are for testers of the SDK.
namespace PlatformNotice
{
inline void Info(const char* message) { TXSDK::Utils::TXLogger::Info(message); }
inline void Warning(const char* message) { TXSDK::Utils::TXLogger::Warning(message); }
inline void Log(const char* message) { engine::Log().Info(message); }
inline void LogWarning(const char* message) { engine::Log().Warning(message); }

// These log the message and return the given answer.
template <class Answer>
Answer Info(const char* message, Answer answer)
{
    Info(message);
    return answer;
}
template <class Answer>
Answer Warning(const char* message, Answer answer)
{
    Warning(message);
    return answer;
}
template <class Answer>
Answer Log(const char* message, Answer answer)
{
    Log(message);
    return answer;
}
template <class Answer>
Answer LogWarning(const char* message, Answer answer)
{
    LogWarning(message);
    return answer;
}
}
