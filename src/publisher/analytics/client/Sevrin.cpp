/*
 * Builds the service's commands and decides where one session ends and the next begins. Track and
 * Identify pack their data with the customer's ids and pass it to Schedule, which appends it to
 * the queue that Sender empties. The start and end of a session are kept in the preferences, so
 * that a session can still be closed after a restart. Initialize creates the queue and must run
 * before anything is tracked.
 */
#include "Sevrin.h"

#include "PersistentCommandQueue.h"
#include "Sender.h"
#include "engine/data/DateTime.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/HXNativeUtils.h"

#include <cmath>

using engine::Json;
using engine::Preferences;

namespace Sevrin
{
namespace
{
// Both serve as preference keys and as the names of the ids in the commands, so a change affects
// saved data and the service alike.
constexpr const char* registeredKey = "registered";
constexpr const char* cookieKey = "cookie";

/// Start or end of the session as saved in the preferences, with its properties. "NaN" means none.
struct StoredMoment
{
    std::string name;

    std::optional<double> Time() const
    {
        const std::optional<double> time = engine::ParseDouble(Preferences().Text(name + "_timestamp"));
        // The parser may accept "NaN" as a number, so the marker for a cleared moment has to be
        // filtered out here.
        return time && std::isfinite(*time) ? time : std::nullopt;
    }
    Json Properties() const { return Json::Parse(Preferences().Text(name + "_properties")); }
    void Set(double time, const Json& properties) const
    {
        Preferences().SetText(name + "_timestamp", engine::ToText(time));
        Preferences().SetText(name + "_properties", properties.Write());
    }
    void Clear() const
    {
        Preferences().SetText(name + "_timestamp", "NaN");
        Preferences().SetText(name + "_properties", "null");
    }
};
const StoredMoment sessionStart{"session_start"};
const StoredMoment sessionEnd{"session_end"};

/// Members of `from` replace those of the same name.
void Merge(Json& to, const Json& from)
{
    for (const engine::JsonMember& member : from.AllMembers())
        to.Set(member.key, member.value);
}
}

Sevrin& Sevrin::GetInstance() { return engine::World::Current().Get<Sevrin>(); }

double Sevrin::GetCurrentTimestamp() { return double(engine::DateTime::UtcNow().UnixMilliseconds()) / 1000; }
std::optional<double> Sevrin::SessionStart() { return sessionStart.Time(); }
std::optional<double> Sevrin::SessionEnd() { return sessionEnd.Time(); }

void Sevrin::Initialize(const std::string& token, const std::string& appVersion, const std::string& target)
{
    projectToken = token;
    const engine::SystemInfo& machine = engine::Machine();
    deviceProperties = Json::Object();
    for (const auto& [key, value] : {std::pair("sdk", std::string("Kelto SDK")),
                                     {"sdk_version", "2.0.3"},
                                     {"device_model", machine.deviceModel},
                                     {"device_type", ""},
                                     {"device_name", machine.deviceModel},
                                     {"os_version", machine.operatingSystem},
                                     {"os_name", machine.platform}})
        deviceProperties.Set(key, value);
    if (!appVersion.empty())
        deviceProperties.Set("app_version", appVersion);

    // Shared with the sender: this class appends commands, the sender removes them once they are
    // delivered.
    commandQueue = std::make_shared<Storage::PersistentCommandQueue>("events");
    const engine::Handle<Sender::Sender> sender = engine::World::Current().New<Sender::Sender>("Sevrin Tasklets");
    sender->Object().SurviveSceneLoads();
    sender->Start(target.empty() ? HubrexBase::GetParameter("exponea_url") : target, commandQueue);
}

Json Sevrin::CustomerIds() const
{
    if (Preferences().Text(cookieKey).empty()) // at the first start, or after testers have cleared all preferences
        Preferences().SetText(cookieKey, engine::Machine().deviceId);
    Json ids = Json::Object();
    // The registered id is left out until Identify has saved one; until then the cookie alone
    // identifies the customer.
    for (const char* key : {cookieKey, registeredKey})
        if (const std::string id = Preferences().Text(key); !id.empty())
            ids.Set(key, id);
    return ids;
}

Json Sevrin::MergeAutomaticProperties(const Json& properties) const
{
    Json all = deviceProperties;
    // The device's properties come first, so the caller's values replace them where the names are
    // equal.
    Merge(all, properties);
    return all;
}

void Sevrin::Schedule(const char* name, Json data)
{
    Json command = Json::Object();
    command.Set("name", name);
    command.Set("data", std::move(data));
    commandQueue->Enqueue(command);
}

void Sevrin::Track(const std::string& type, const Json& properties) { Track(type, properties, GetCurrentTimestamp()); }

// The time is a parameter because a session's end is reported long after it happened.
void Sevrin::Track(const std::string& type, const Json& properties, double timestamp)
{
    Json data = Json::Object();
    data.Set("customer_ids", CustomerIds());
    data.Set("project_id", projectToken);
    data.Set("type", type);
    data.Set("properties", properties.IsObject() ? properties : Json::Object());
    data.Set("timestamp", timestamp);
    Schedule("crm/events", std::move(data));
}

void Sevrin::Identify(const std::string& registeredId, const Json& properties)
{
    // An id that is already registered sends nothing, so the provider can identify the player at
    // every start.
    if (registeredId.empty() || registeredId == Preferences().Text(registeredKey))
        return;
    // Saved before the commands are built, because CustomerIds() reads it from the preferences and
    // both commands must carry the new id.
    Preferences().SetText(registeredKey, registeredId);
    Json identity = Json::Object();
    identity.Set(registeredKey, registeredId);
    Track("identification", MergeAutomaticProperties(identity));

    Json data = Json::Object();
    data.Set("ids", CustomerIds());
    data.Set("project_id", projectToken);
    data.Set("properties", properties.IsObject() ? properties : Json::Object());
    Schedule("crm/customers", std::move(data));
}

// Without the saved id, the next Identify sends both of its commands again, even for the same
// player. The cookie stays.
void Sevrin::ForgetIdentity() { Preferences().Delete(registeredKey); }

void Sevrin::SessionStatus(bool paused, const Json& properties)
{
    if (paused)
        sessionEnd.Set(GetCurrentTimestamp(), properties); // reported once it is clear that the player stays away
    else
        TrackSessionStart(properties);
}

void Sevrin::TrackSessionStart(const Json& properties)
{
    const double now = GetCurrentTimestamp();
    const std::optional<double> start = sessionStart.Time();
    const std::optional<double> end = sessionEnd.Time();
    // The saved end counts, or the start if no end was saved. A return after exactly
    // SESSION_TIMEOUT still continues the old session, and the next pause overwrites its end. At
    // the very first start neither exists, so a session begins at once.
    if (const std::optional<double> last = end ? end : start; last && now - *last <= SESSION_TIMEOUT)
        return;
    // A session without a saved end is never reported as ended. An end without a start gives a
    // duration of 0.
    if (end)
        ReportSessionEnd(start.value_or(*end), *end);
    StartSession(now, properties);
}

void Sevrin::StartSession(double now, const Json& properties)
{
    // Raised before the properties are read: the provider's handler raises the session number in
    // the same object that `properties` may refer to.
    SessionStartEvent.Raise();
    sessionStart.Set(now, properties);
    Json all = MergeAutomaticProperties(properties);
    // Any value but "FALSE" leaves the id switched on, and an id that the caller supplied is kept.
    if (HubrexBase::GetParameter("EXPONEA_IDFA_ON") != "FALSE" && all["advertising_id"].IsMissing())
        all.Set("advertising_id", HXNativeUtils::GetAdvertisingId());
    Track("session_start", all, now);
}

void Sevrin::ReportSessionEnd(double start, double end)
{
    // The provider's handler reads both saved moments to add up the play time, so they may be
    // cleared only afterwards.
    SessionEndEvent.Raise();
    // These are the properties saved at the pause, so the event describes the old session and not
    // the one about to start.
    Json all = MergeAutomaticProperties(sessionEnd.Properties());
    all.Set("duration", end - start);
    Track("session_end", all, end);
    // With the old start gone, the duration of the next session isn't counted from it while
    // StartSession raises its event.
    sessionStart.Clear();
    sessionEnd.Clear();
}
}
