#pragma once

#include "LoopbackServer.h"
#include "engine/data/Json.h"

namespace engine
{
/// The publisher's servers on this machine: the files of a folder, and behind them what has a memory: the players' consents,
/// their statistics and the ads that they saw. Refuses what breaks the written form.
class Publisher
{
public:
    /// Players' answers are kept in the file from one start to the next; without one only until the end.
    explicit Publisher(std::string folder, int port = 0, std::string playersFile = {});

    std::string Address(const std::string& path) const { return server.Address(path); }
    LoopbackServer& Server() { return server; }
    const LoopbackServer& Server() const { return server; }
    /// All that arrived, one readable line each.
    std::vector<std::string> Lines() const;

    std::function<void(const std::string& line)> onLine; ///< on a thread of the server

private:
    using Answer = LoopbackServer::Answer;

    std::optional<Answer> AnswerTo(const std::string& request);
    Answer TellConsents(const std::string& player);
    Answer SaveConsents(const std::string& body);
    Answer TakeEvents(const std::string& body, bool isProxy);
    Answer TakePing(const std::string& path);
    Answer Refuse(const std::string& why);
    void Note(const std::string& line);

    const std::string playersFile;
    Json players = Json::Object(); ///< what each agreed to, by consent id
    mutable std::mutex mutex;
    std::vector<std::string> lines;
    LoopbackServer server; ///< last: it ends first
};
}
