/*
 * Turns tracking calls into commands of the Sevrin client and does the session bookkeeping around
 * them. Shared state lives in Statistics, so events, parameters and a player id that arrive before
 * Initialize are kept until the provider starts. TrackEvent hands an event to Track, which
 * refreshes the standard parameters and merges them in, or else queues it; AnyParametersWasSet
 * later starts the routine that sends the queue. The client decides when a session starts or ends
 * and calls back OnSessionStart and OnSessionEnd, which keep the session number and the play time
 * in the preferences.
 */
#include "ExponeaProvider.h"

#include "Exponea.h"
#include "Sevrin.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/PlistLocalConfig.h"
#include "publisher/common/support/HXNativeUtils.h"
#include "publisher/common/support/NorvelExtension.h"
#include "publisher/common/support/ServiceRandom.h"

#include <deque>

using engine::Json;
using engine::Preferences;
using HX::Exponea;
using TXSDK::Utils::TXLogger;

// SetSampling saves these names in the preferences. A name that no longer parses is read back as
// full_tracking, so renaming a value changes the sampling of existing installations.
void Describe(engine::Names<ExponeaSampling>& names)
{
    using enum ExponeaSampling;
    names.Add<full_tracking, essential_tracking, not_tracking>();
}

namespace
{
const engine::Registered<ExponeaProvider> registered;

constexpr const char* sessionNumber = "HX_SESSION_NUMBER";
constexpr const char* timeInGame = "HX_SESSION_TIME_IN_GAME";
constexpr const char* storedCountry = "HX_EXP_COUNTRY";
constexpr const char* storedSampling = "HX_EXPONA_SAMPLING";

/// State that exists before the provider has started, and if it can't start.
struct Statistics
{
    engine::Handle<ExponeaProvider> provider; ///< null until it has started
    // While this is false, events without a started provider are queued; once it is true,
    // TrackEvent drops them, because no provider will come to send them.
    bool isPluginDisabled = false;
    std::string country;
    std::string playerId;
    Json standardParameters = Json::Object();
    // Holds each event with its own properties only. Track adds the standard parameters when the
    // event leaves the queue, so it gets their values of that moment.
    std::deque<std::pair<std::string, Json>> waiting;

    static Statistics& Current() { return engine::World::Current().Get<Statistics>(); }
};

void LogParameters(const Json& parameters)
{
    if (!TXLogger::DEBUG)
        return;
    TXLogger::Info("ExponeaProvider :: SetStandardParameters");
    for (const engine::JsonMember& member : parameters.AllMembers())
        TXLogger::Info(member.key + " :: " + member.value.ScalarText().value_or(""));
    TXLogger::Info(std::string(41, '-'));
}

// Text that is missing or isn't a number counts as 0, which turns that share off.
float Share(const std::string& text) { return engine::ParseFloat(text).value_or(0); }
bool HasOwnIdentity() { return HubrexBase::GetParameter("CUSTOM_EXPONEA_ID") == "TRUE"; }
}

ExponeaSampling DrawSampling(float essentialShare, float noTrackingShare, float draw)
{
    const float sum = essentialShare + noTrackingShare;
    // The range from 0 to the sum is split between the two reduced modes, and the rest is full
    // tracking. With shares 0.2 and 0.3, a draw of 0.1 gives essential_tracking, 0.4 gives
    // not_tracking and 0.7 gives full_tracking. Shares that add up to more than 1 are ignored as a
    // whole.
    if (sum <= 0 || sum > 1 || draw > sum)
        return ExponeaSampling::full_tracking;
    return draw <= essentialShare ? ExponeaSampling::essential_tracking : ExponeaSampling::not_tracking;
}

void ExponeaProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    Object().SetParent(&parent);
    Statistics& statistics = Statistics::Current();
    // The handler covers a localization that becomes ready later, the direct call one that is
    // ready already. Both come before the plugin check, so Country() also works when the plugin is
    // disabled.
    On(HXLocalizationManager::LocalizationManagerReadyEvent, &ExponeaProvider::CheckCountry);
    CheckCountry();
    statistics.isPluginDisabled = HubrexBase::GetParameter("EXPONEA_TURNED_ON") != "TRUE";
    if (statistics.isPluginDisabled)
        return;
    sessionThreshold = engine::ParseDouble(HubrexBase::GetRemoteParameter("HX_EXPONEA_SESSION_THRESHOLD")).value_or(sessionThreshold);
    statistics.provider = this;
    SetSampling();
    TXLogger::Info("START EXPONEA INITIALIZE");
    Sevrin::Sevrin& client = Sevrin::Sevrin::GetInstance();
    // Creates the client's command queue, which every tracked event is written to, so nothing may
    // be tracked before this call.
    client.Initialize(ids.empty() ? "" : ids.front(), PlistLocalConfig::Instance().ActualAppVersion.Text());
    On(client.SessionStartEvent, &ExponeaProvider::OnSessionStart);
    On(client.SessionEndEvent, &ExponeaProvider::OnSessionEnd);
    Exponea::UpdateExponeaParametersEvent.Raise();
    SetStandardParameters();
    // Both fields must be set before the first event, because Track computes the session's
    // duration from them.
    startSessionTime = engine::DateTime::Now();
    isSessionActive = true;
    // If the game has to supply the player id and hasn't yet, this event waits in the queue until
    // Identify is called.
    Exponea::TrackEvent("session_start");
    if (!HasOwnIdentity())
        Identify(HXNativeUtils::GetTarvexId());
    else if (!statistics.playerId.empty())
        Identify(statistics.playerId);
    TXLogger::Info("END EXPONEA INITIALIZE");
}

void ExponeaProvider::SetStandardParameters()
{
    const engine::SystemInfo& machine = engine::Machine();
    UpdateExponeaParemeter("platform", "Android");
    UpdateExponeaParemeter("CPU", machine.processorMhz);
    UpdateExponeaParemeter("Cores", machine.processorCores);
    UpdateExponeaParemeter("RAM", machine.memoryMb);
    UpdateExponeaParemeter("tarvex_uid", HXNativeUtils::GetTarvexId());
    UpdateExponeaParemeter("country", Statistics::Current().country);
}

/// The first country found by IP address is saved and never changes.
void ExponeaProvider::CheckCountry()
{
    std::string& country = Statistics::Current().country;
    const std::string byIp = HXLocalizationManager::CountryByIp();
    // A saved country wins over everything else. Without one, the country stays as it is until the
    // localization is ready, and Country() falls back to the device's. The device's country is
    // used but not saved, so that a later check can still find and save one by IP address.
    if (Preferences().Has(storedCountry))
        country = Preferences().Text(storedCountry);
    else if (!HXLocalizationManager::IsReady())
        return;
    else if (byIp.empty() || byIp == HXLocalizationManager::unknown)
        country = HubrexBase::GetDeviceLocalization();
    else
        Preferences().SetText(storedCountry, country = byIp);
    UpdateExponeaParemeter("country", country);
}

void ExponeaProvider::SetSampling()
{
    // The remote list replaces the built-in key events and doesn't extend them: with
    // "purchase;payment", session_start is no longer a key event.
    if (const std::string names = HubrexBase::GetRemoteParameter("HX_EXPONEA_KEY_EVENTS"); !names.empty())
    {
        const std::vector<std::string> all = NorvelExtension::StringExtensions::Split(names, ";");
        keyEvents = {all.begin(), all.end()};
    }
    if (!HubrexBase::IsFirstSession())
    {
        sampling = engine::Parse<ExponeaSampling>(Preferences().Text(storedSampling)).value_or(ExponeaSampling::full_tracking);
        return TXLogger::Info("NEXT SESSION SAMPLING => " + engine::NameOf(sampling));
    }
    const std::string essential = HubrexBase::GetRemoteParameter("HX_SAMPLING_ESSENTIAL");
    // The second share is read only if the first one isn't configured, so at most one of them
    // takes part in the draw.
    const float none = essential.empty() ? Share(HubrexBase::GetRemoteParameter("HX_SAMPLING_NO")) : 0;
    sampling = DrawSampling(Share(essential), none, ServiceRandom().Range(0, 1));
    TXLogger::Info("FIRST SESSION SAMPLING => " + engine::NameOf(sampling));
    Preferences().SetText(storedSampling, engine::NameOf(sampling));
}

std::string ExponeaProvider::Country()
{
    const std::string& country = Statistics::Current().country;
    return country.empty() ? HubrexBase::GetDeviceLocalization() : country;
}

bool ExponeaProvider::CanSendingEvent() { return !HasOwnIdentity() || !Statistics::Current().playerId.empty(); }
int ExponeaProvider::GetSessionNumber() { return Preferences().Int(sessionNumber, 1); }

bool ExponeaProvider::ShouldSentEvent(const std::string& eventName)
{
    const engine::Handle<ExponeaProvider> provider = Statistics::Current().provider;
    if (provider)
        TXLogger::Info("ShouldSentEvent :: " + eventName + " with sampling=" + engine::NameOf(provider->sampling));
    // Sender asks this for events that the proxy has already received. Without a provider there is
    // no sampling to apply, so the event passes.
    return !provider || provider->sampling == ExponeaSampling::full_tracking ||
           (provider->sampling == ExponeaSampling::essential_tracking && provider->keyEvents.contains(eventName));
}

void ExponeaProvider::UpdateExponeaParemeter(const std::string& paramKey, const Json& paramValue)
{
    Statistics::Current().standardParameters.Set(paramKey, paramValue);
}

void ExponeaProvider::UpdateExponeaParemeters(const Json& exponeaParameters)
{
    for (const engine::JsonMember& member : exponeaParameters.AllMembers())
        UpdateExponeaParemeter(member.key, member.value);
}

void ExponeaProvider::TrackEvent(const std::string& eventName, const Json& properties)
{
    Statistics& statistics = Statistics::Current();
    if (statistics.provider && CanSendingEvent())
        statistics.provider->Track(eventName, properties);
    else if (!statistics.isPluginDisabled)
        statistics.waiting.emplace_back(eventName, properties);
}

void ExponeaProvider::Track(const std::string& eventName, const Json& properties)
{
    TXLogger::Info("trackEvent :: " + eventName);
    // The session values and the listeners' own updates must be in place before the standard
    // parameters are merged below.
    UpdateSessionParameters();
    Exponea::UpdateExponeaParametersEvent.Raise();
    const Json& standard = Statistics::Current().standardParameters;
    LogParameters(standard);
    Json own;
    if (properties.Size() > 0)
    {
        own = properties;
        // The event's own properties win: a standard parameter is added only where the event has
        // no member of that name.
        for (const engine::JsonMember& member : standard.AllMembers())
            if (own[member.key].IsMissing())
                own.Set(member.key, member.value);
    }
    // An event without properties refers to the standard ones themselves: a session that starts changes them before they are sent.
    const Json& all = properties.Size() > 0 ? own : standard;
    // The client may ignore a session_start that follows the last session closely, so this event
    // goes through its session check and not straight into the queue.
    if (eventName != "session_start")
        return Sevrin::Sevrin::GetInstance().Track(eventName, all);
    Exponea::SessionStartEvent.Raise();
    Sevrin::Sevrin::GetInstance().TrackSessionStart(all);
}

void ExponeaProvider::Identify(const std::string& playerIdentity)
{
    Statistics& statistics = Statistics::Current();
    // Stored even without a provider: Initialize picks it up if the configuration requires an id
    // from the game.
    statistics.playerId = playerIdentity;
    if (statistics.provider)
        statistics.provider->IdentifyNow();
}

void ExponeaProvider::IdentifyNow()
{
    TXLogger::Info("ExponeaProvider :: identify");
    UpdateSessionParameters();
    Exponea::UpdateExponeaParametersEvent.Raise();
    Sevrin::Sevrin::GetInstance().Identify(Statistics::Current().playerId, Statistics::Current().standardParameters);
    // Events may have been waiting for just this player id, so the queue is released now.
    AnyParametersWasSet();
}

void ExponeaProvider::AnyParametersWasSet()
{
    const engine::Handle<ExponeaProvider> provider = Statistics::Current().provider;
    if (provider && CanSendingEvent())
        provider->StartRoutine(provider->ResolveWaitingQueue());
}

engine::Routine ExponeaProvider::ResolveWaitingQueue()
{
    // The routine is started at every parameter update, but the flag lets the ready event through
    // only once.
    if (!std::exchange(isExponeaReady, true))
        Exponea::ExponeaReadyEvent.Raise();
    co_await engine::EndOfFrame();
    // The queue is emptied before the loop. Events that have to wait again go into the new queue
    // and not into the one being walked, and a second routine in the same frame finds nothing to
    // send twice.
    for (const auto& [name, properties] : std::exchange(Statistics::Current().waiting, {}))
        Exponea::TrackEvent(name, properties);
}

void ExponeaProvider::UpdateSessionParameters()
{
    const float duration = GetActualDuration();
    UpdateExponeaParemeter("session_duration", duration);
    // The preference holds the total of the finished sessions. With 600 saved and 45 seconds in
    // the current session, 645 is reported.
    UpdateExponeaParemeter("time_in_game", Preferences().Float(timeInGame) + duration);
    UpdateExponeaParemeter("session_number", GetSessionNumber());
}

void ExponeaProvider::SetSessionStatus(bool paused)
{
    if (Statistics::Current().provider != this || !CanSendingEvent())
        return;
    if (paused)
        UpdateSessionParameters(); // they are reported with the session's end
    Sevrin::Sevrin::GetInstance().SessionStatus(paused, Statistics::Current().standardParameters);
}

void ExponeaProvider::OnSessionStart()
{
    TXLogger::Info("ExponeaProvider :: OnSessionStart");
    Exponea::SessionStartEvent.Raise();
    isSessionActive = true;
    startSessionTime = engine::DateTime::Now();
    // Must be read before the number is written. GetSessionNumber() returns 1 for a missing number
    // too, so only the key's absence tells the first session from the second.
    const bool isFirst = !Preferences().Has(sessionNumber);
    Preferences().SetInt(sessionNumber, isFirst ? 1 : GetSessionNumber() + 1);
    if (isFirst)
    {
        TXLogger::Info("OnFirstRun", this);
        Exponea::TrackEvent("first_run");
        Exponea::FirstRunEvent.Raise();
    }
    // The client still holds a reference to the standard parameters and reads them after this
    // handler, so session_start carries the new session number.
    UpdateSessionParameters();
}

/// Reported late: the session lasted until the player left, so the time away doesn't count.
void ExponeaProvider::OnSessionEnd()
{
    TXLogger::Info("ExponeaProvider :: OnSessionEnd");
    Exponea::SessionEndEvent.Raise();
    // The client clears both moments after this event, so they must be read here. A start of 1000
    // and an end of 1090 add 90 seconds.
    const std::optional<double> start = Sevrin::Sevrin::SessionStart(), end = Sevrin::Sevrin::SessionEnd();
    if (start && end)
        Preferences().SetFloat(timeInGame, Preferences().Float(timeInGame) + float(*end - *start));
    // Makes the current duration 0 in the update below; otherwise the session just added to the
    // total would be counted a second time.
    isSessionActive = false;
    UpdateSessionParameters();
}

/// Counts from the session start that the client has saved, unless that lies well before this run of the program.
float ExponeaProvider::GetActualDuration() const
{
    if (!isSessionActive)
        return 0;
    const double local = (engine::DateTime::Now() - startSessionTime).Seconds();
    const std::optional<double> start = Sevrin::Sevrin::SessionStart();
    const double now = Sevrin::Sevrin::GetCurrentTimestamp();
    const auto text = [](const std::optional<double>& time) { return time ? engine::ToText(*time) : "NaN"; };
    TXLogger::Info("ExponeaProvider :: GetActualDuration sessionEnd=" + text(Sevrin::Sevrin::SessionEnd()) +
                   " sessionStart=" + text(start) + " now=" + engine::ToText(now));
    // The difference is how long before the local start the saved one lies. With now = 1065, 60
    // local seconds and a threshold of 20, a saved start of 1000 is 5 seconds earlier, so the
    // result is 65. A saved start of 400 is 605 seconds earlier and belongs to an old session, so
    // the result is 60.
    if (start && now - *start - local < sessionThreshold)
    {
        TXLogger::Info("ExponeaProvider :: GetActualDuration 1 :: " + text(start));
        return float(now - *start);
    }
    TXLogger::Info("ExponeaProvider :: GetActualDuration 2 :: " + startSessionTime.Text());
    return float(local);
}
