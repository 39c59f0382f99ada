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

/// The statistics service's client. It makes commands of events, adds what is known of the machine and the player, decides
/// when a session begins and ends, and leaves the rest to its queue and sender.
class Sevrin
{
public:
    static constexpr double SESSION_TIMEOUT = 60; ///< seconds; who comes back sooner goes on with the session

    static Sevrin& GetInstance();

    /// These come while a session is decided on: when one starts, and when one that ended earlier is reported.
    engine::Event<> SessionStartEvent;
    engine::Event<> SessionEndEvent;

    /// Before anything else. `target`: the service's address.
    void Initialize(const std::string& projectToken, const std::string& appVersion, const std::string& target);

    /// The player's own name with the publisher. Sends nothing when it is known already.
    void Identify(const std::string& registeredId, const engine::Json& properties);
    void Track(const std::string& type, const engine::Json& properties);
    /// Properties that the session events change are read after these events.
    void TrackSessionStart(const engine::Json& properties);
    /// The player leaves, or comes back.
    void SessionStatus(bool paused, const engine::Json& properties);

    /// Seconds since 1970.
    static double GetCurrentTimestamp();
    /// Of the session that goes on; none when there is none, or when it hasn't been left yet.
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
