#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <set>
#include <string>

/// Which events of a player reach the statistics service. Drawn once for each installation.
enum class ExponeaSampling
{
    full_tracking,
    essential_tracking, ///< the key events alone
    not_tracking,
};

/// Connects the SDK to the statistics service: counts sessions and the time in the game, knows the player's country, and gives
/// every event the standard properties. What comes too early waits. Other code uses HX::Exponea.
class ExponeaProvider : public engine::Component, public IProvider
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    /// By the player's address, else the device's own.
    static std::string Country();
    /// False as long as the configuration wants an identity from the game, and there is none.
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

/// How a new installation is sampled: `draw` is between 0 and 1, the shares are those of players who are tracked less.
ExponeaSampling DrawSampling(float essentialShare, float noTrackingShare, float draw);
