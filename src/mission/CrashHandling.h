#pragma once

#include "engine/object/Component.h"

#include <array>
#include <string>

class IntervalAction;

namespace Trevalo
{
enum class CrashContext
{
    RegularCrash = 0, ///< a collision; ignored unless the rules have EndGameAtCrash
    StuckCrash = 1,
    EndAreaCrash = 2, ///< left the area of the mission
    CruelCrash = 3,   ///< a pedestrian was run over
};
void Describe(engine::Names<CrashContext>& names);

enum class CrashHandlingResult
{
    EndGame = 0,
    ContinueGame = 1,
    CrashHandlingCanceled = 2, ///< another crash is being handled
};
void Describe(engine::Names<CrashHandlingResult>& names);

enum class RecorderState;

/// What lets the player continue after a crash or a timeout.
enum class ContinueOffer
{
    LifeRing,
    Video,
};

/// Decides what follows a crash or a timeout: nothing, a rewind, short invulnerability, an offer to continue, or the end of the
/// mission. Raises ShouldGameEnd with the answer, at once or later.
class CrashHandling : public engine::Component
{
public:
    static engine::Handle<CrashHandling> Instance();

    engine::Event<CrashHandlingResult> ShouldGameEnd;
    engine::Event<float> InvulnerabilityStarted; ///< its duration in seconds
    engine::Event<> InvulnerabilityCanceled;
    engine::Event<> CrashHandlingStarted;
    engine::Event<> CrashHandlingCanceled; ///< by a restart

    float invulnerabilityDuration = 6; ///< seconds of game time
    std::string videosMenuName = "CrashVideoAdMenu";
    std::string currencyMenuName = "CrashCurrencyMenu";
    std::string continueVideoAdMenuName = "ContinueVideoAdMenu";
    std::string continueCurrencyMenuName = "ContinueCurrencyMenu";

    bool IsHandlingCrash = false;
    CrashContext CurrentCrashContext = CrashContext::RegularCrash;

    /// A static object of this type registers how to check that an offer is available.
    struct Offer
    {
        Offer(ContinueOffer offer, bool (*isThere)()) { offers[std::size_t(offer)] = isThere; }
    };

    CrashHandling();
    ~CrashHandling() override;
    static void Describe(engine::Fields<CrashHandling>& fields);

    /// The delay before the rewind, menu or end is in seconds of game time.
    void HandleCrash(CrashContext context, float delay = 0);
    void HandleContinue(); ///< handles a timeout
    void HandleCrashWithRewindOnly();
    void Crash();

    bool IsOfferOpen() const; ///< whether a continue menu waits for the player's choice
    // The player's choice in a continue menu.
    void ContinueGame();
    void EndGame();
    /// Ends the mission at the player's request. Ignored right after a crash, when the player was reaching for the pause button.
    void GiveUp();

    void StopInvulnerability();
    bool CrashProtectionActive() const;
    bool WeHaveCrashProtection() const; ///< whether a crash can be rewound
    bool UseAdPopupInterval() const;

protected:
    void OnStart() override;

private:
    enum class EndGameEvent
    {
        Crash,
        OutOfTime,
    };

    engine::Routine HandleLater(float delay);
    void ForgetWaitingCrash();
    void TryHandlingCrash();
    bool TryStartCrashHandlingMethod();
    void TryOpenCrashMenus();
    void TryOpenOutOfTimeMenus();
    bool TryOpenCurrencyMenu(const std::string& menuName);
    bool TryOpenVideoMenu(const std::string& menuName, IntervalAction& gate);
    void StartHandlingCrash(const std::string& menuName);
    void StartTimeRewind();
    void HandleStateChanged(RecorderState state);
    void HandleCrashWithInvulnerabilityOnly();
    void HandleCrashWithOptionalRewind();
    engine::Routine EndRewindOnDemand();
    void StartInvulnerability();

    static bool Has(ContinueOffer offer);

    void HandleLevelLoaded();
    void HandleLevelRestart();

    static inline std::array<bool (*)(), 2> offers{};

    std::unique_ptr<IntervalAction> crashAdPopupInterval;
    std::unique_ptr<IntervalAction> outOfTimeAdPopupInterval;
    engine::Subscription recorderStates;
    std::string currentMenuName;
    EndGameEvent endGameEvent = EndGameEvent::Crash;
    float invulStartTime = 0; ///< game time; 0 or less: no protection
};
}
