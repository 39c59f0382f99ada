#pragma once

#include "engine/data/Json.h"
#include "engine/object/Event.h"

#include <map>
#include <memory>
#include <string>

namespace Sevrin
{
namespace Storage
{
class PersistentCommandQueue;
}

/// Client of the statistics service. It turns events into commands, adds properties of the machine and the player, and decides when a
/// session starts and ends. Its queue and sender do the rest.
class Sevrin
{
public:
    static constexpr double SESSION_TIMEOUT = 60; ///< seconds; a player who returns sooner continues the session

    static Sevrin& GetInstance();

    /// Raised when a session starts, and when the end of an earlier one is reported.
    engine::Event<> SessionStartEvent;
    engine::Event<> SessionEndEvent;

    /// Must be called first. `target` is the service's address; without it, the configured one is used.
    void Initialize(const std::string& projectToken, const std::string& appVersion = {}, const std::string& target = {});

    /// `registeredId` is the player's id with the publisher. Sends nothing if that id is already known.
    void Identify(const std::string& registeredId, const engine::Json& properties);
    /// The next start identifies the player again. For commands that were deleted unsent.
    static void ForgetIdentity();
    void Track(const std::string& type, const engine::Json& properties);
    /// Reads the properties only after the session events, whose listeners may change them.
    void TrackSessionStart(const engine::Json& properties);
    /// Called when the player leaves the game or returns to it.
    void SessionStatus(bool paused, const engine::Json& properties);

    /// Seconds since 1970.
    static double GetCurrentTimestamp();
    /// Times of the current session. SessionStart is empty if there is none, SessionEnd if the player hasn't left yet.
    static std::optional<double> SessionStart();
    static std::optional<double> SessionEnd();

private:
    void Track(const std::string& type, const engine::Json& properties, double timestamp);
    void StartSession(double now, const engine::Json& properties);
    void ReportSessionEnd(double start, double end);
    engine::Json MergeAutomaticProperties(const engine::Json& properties) const;
    engine::Json CustomerIds() const;
    void Schedule(const char* name, engine::Json data);

    std::string projectToken;
    engine::Json deviceProperties = engine::Json::Object();
    std::shared_ptr<Storage::PersistentCommandQueue> commandQueue;
};
}
