/*
 * Builds a rich text document from the stored messages and writes it to a file. Text puts a
 * heading first and then one entry per message, coloured by its type; SaveLogToRTF chooses the
 * path and passes on whether writing worked.
 */
#include "RTFTool.h"

#include "base/util/StringUtils.h"
#include "base/util/TXLogger.h"
#include "engine/data/File.h"
#include "engine/data/Path.h"
#include "engine/data/Text.h"

namespace TXSDK::Files
{
namespace
{
std::string Escaped(std::string text)
{
    // The backslash has to come first. After the braces, it would double the backslashes just put
    // before them, and "{" would end up as "\\{" instead of "\{".
    for (const std::string sign : {"\\", "{", "}", "\n"}) // control characters of the format
        text = engine::ReplaceAll(text, sign, "\\" + sign);
    return text;
}
}

std::string RTFTool::Text(const std::deque<Testing::ConsoleMessage>& messages, const std::string& subject, const std::string& firstMessage)
{
    using enum engine::LogType;
    // The empty first entry is the default colour, \cf0. After it come white as 1, orange as 2 for
    // warnings and red as 3 for errors.
    std::string text = "{\n{\\colortbl;\\red255\\green255\\blue255;\\red255\\green140\\blue0;\\red255\\green0\\blue0;}\n\n";
    text += "\\b " + subject + "\\b0 \\\n\\b " + firstMessage + "\\b0 \\\n";
    int position = 0;
    for (const Testing::ConsoleMessage& message : messages)
    {
        const std::string line =
            "[" + std::to_string(position++) + "] " + Escaped(HX::Utils::StringUtils::ChangeLinkPrefixes(message.message));
        if (message.type == Error || message.type == Exception)
            text += "\\b \\cf3 " + line + "\\b0 \\\n" + Escaped(message.stackTrace) + "\\\n";
        else if (message.type == Warning)
            text += "\\b \\cf2 " + line + "\\b0 \\\n";
        else
            text += "\\cf0 " + line + "\\\n";
    }
    return text + "}";
}

bool RTFTool::SaveLogToRTF(const std::string& folder, const std::string& fileName, const std::deque<Testing::ConsoleMessage>& messages,
                           const std::string& subject, const std::string& firstMessage, std::string* error)
{
    // A slash in the name would lead into another folder: "log 1/2.rtf" is written as "log
    // 1-2.rtf".
    const std::string path = engine::JoinPath(folder, engine::ReplaceAll(fileName, "/", "-"));
    Utils::TXLogger::Info("RTFTool : SaveLogToRTF: '" + path + "'", Utils::Enums::HXLogLevel::LOW);
    return engine::WriteFile(path, Text(messages, subject, firstMessage), error);
}
}
