#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <set>
#include <string>

/// Which of a player's events reach the statistics service. Chosen at random once per installation.
enum class ExponeaSampling
{
    full_tracking,
    essential_tracking, ///< only key events
    not_tracking,
};

/// Connects the SDK to the statistics service: counts sessions and play time, determines the player's country, and adds the standard
/// properties to every event. Events that come too early are queued. Other code uses HX::Exponea.
class ExponeaProvider : public engine::Component, public IProvider
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    /// The country by IP address, or else the device's own.
    static std::string Country();
    /// False while the configuration requires a player id from the game and none has been set.
    static bool CanSendingEvent();
    static void TrackEvent(const std::string& eventName, const engine::Json& properties = nullptr);
    static void Identify(const std::string& playerIdentity);
    static void UpdateExponeaParemeter(const std::string& paramKey, const engine::Json& paramValue);
    static void UpdateExponeaParemeters(const engine::Json& exponeaParameters); ///< an object of them
    static int GetSessionNumber();
    static bool ShouldSentEvent(const std::string& eventName);
    static void AnyParametersWasSet();

protected:
    void OnPause(bool paused) override { SetSessionStatus(paused); }
    void OnQuit() override { SetSessionStatus(true); }

private:
    void CheckCountry();
    void SetSampling();
    void SetStandardParameters();
    void UpdateSessionParameters();
    void Track(const std::string& eventName, const engine::Json& properties);
    void IdentifyNow();
    engine::Routine ResolveWaitingQueue();
    void SetSessionStatus(bool paused);
    void OnSessionStart();
    void OnSessionEnd();
    float GetActualDuration() const;

    engine::DateTime startSessionTime;
    bool isSessionActive = false;
    bool isExponeaReady = false;
    double sessionThreshold = 20; ///< seconds
    ExponeaSampling sampling = ExponeaSampling::full_tracking;
    std::set<std::string> keyEvents{"session_start", "session_end", "purchase", "gems_payment", "payment", "first_run"};
};

/// Chooses the sampling of a new installation. `draw` is a random number from 0 to 1; the shares are the fractions of players who are
/// tracked less.
ExponeaSampling DrawSampling(float essentialShare, float noTrackingShare, float draw);
