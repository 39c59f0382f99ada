#pragma once

#include "engine/object/Component.h"

#include <array>
#include <string>

class IntervalAction;

namespace Trevalo
{
enum class CrashContext
{
    RegularCrash = 0, ///< a bump: counts where the rules of the game say so, all others everywhere
    StuckCrash = 1,
    EndAreaCrash = 2, ///< left the area of the mission
    CruelCrash = 3,   ///< somebody was run over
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

/// What the player can go on with after a crash, or when the time is up.
enum class ContinueOffer
{
    LifeRing,
    Video,
};

/// Decides what a crash or the end of the time means: nothing, a rewind, driving on under a short protection, the offer to
/// continue, or the end. The answer comes through ShouldGameEnd, at once or later.
class CrashHandling : public engine::Component
{
public:
    static engine::Handle<CrashHandling> Instance();

    engine::Event<CrashHandlingResult> ShouldGameEnd;
    engine::Event<float> InvulnerabilityStarted; ///< for so many seconds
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

    /// Whether there is one to offer. Stands in the source file of who keeps them.
    struct Offer
    {
        Offer(ContinueOffer offer, bool (*isThere)()) { offers[std::size_t(offer)] = isThere; }
    };

    CrashHandling();
    ~CrashHandling() override;
    static void Describe(engine::Fields<CrashHandling>& fields);

    /// Time is turned back, or a menu offers to go on, or the mission is lost: ShouldGameEnd tells which.
    void HandleCrash(CrashContext context, float delay = 0);
    void HandleContinue(); ///< the same when the time is up
    void HandleCrashWithRewindOnly();
    void Crash();

    // The player's choice in a continue menu.
    void ContinueGame();
    void EndGame();
    /// The player asks for it. Not just after a crash: then he had reached for the pause.
    void GiveUp();

    void StopInvulnerability();
    bool CrashProtectionActive() const;
    bool WeHaveCrashProtection() const; ///< a recorder records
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
