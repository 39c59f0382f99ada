#pragma once

#include "ConsoleStore.h"

namespace TXSDK::Files
{
/// Writes the console's messages as coloured rich text, for a mail.
class RTFTool
{
public:
    static std::string Text(const std::deque<Testing::ConsoleMessage>& messages, const std::string& subject,
                            const std::string& firstMessage);
    /// The folder must exist. False, with the reason in `error`, if the file can't be written.
    static bool SaveLogToRTF(const std::string& folder, const std::string& fileName, const std::deque<Testing::ConsoleMessage>& messages,
                             const std::string& subject, const std::string& firstMessage, std::string* error);
};
}
