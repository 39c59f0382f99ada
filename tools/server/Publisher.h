#pragma once

#include "LoopbackServer.h"
#include "engine/data/Json.h"

namespace engine
{
/// The publisher's servers on this machine. Serves the files of a folder, and keeps the players' consents, their statistics and the adverts
/// that they saw. Rejects requests that break the protocol.
class Publisher
{
public:
    /// Stores the players' answers in `playersFile`; without a file, they are lost at the end.
    explicit Publisher(std::string folder, int port = 0, std::string playersFile = {});

    std::string Address(const std::string& path) const { return server.Address(path); }
    LoopbackServer& Server() { return server; }
    const LoopbackServer& Server() const { return server; }
    /// One readable line for each request that arrived.
    std::vector<std::string> Lines() const;

    std::function<void(const std::string& line)> onLine; ///< called on a server thread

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
    Json players = Json::Object(); ///< consents of each player, by consent id
    mutable std::mutex mutex;
    std::vector<std::string> lines;
    LoopbackServer server; ///< declared last, so that it ends first
};
}
