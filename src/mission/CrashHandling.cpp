/*
 * Decides what a crash or a timeout leads to, and gives the answer through ShouldGameEnd instead
 * of a return value. A crash that counts is met with a rewind, with short invulnerability or, if
 * neither is available, with a menu that offers to continue. If no menu can open, the game ends.
 * ContinueGame and EndGame take the player's answer to the menu. IsHandlingCrash is the shared
 * lock: it is held through a rewind or an open offer, and through a delay if the recorder is on,
 * and new crashes are canceled meanwhile.
 */
#include "CrashHandling.h"

#include "EndingShow.h"
#include "GameConfigDataManager.h"
#include "GameManager.h"
#include "GameSettings.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Log.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/sdk/facade/IntervalAction.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;
using Settings::Chosen;
using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Trevalo
{
namespace
{
const Registered<CrashHandling> registered;

// A negative value of up puts the text below the default position. Without a display the message
// is dropped.
void Show(const char* text, float up = 50)
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->DisplayMessage(text, {.style = MessageStyle::Warning,
                                       .position = display->DefaultPosition() + Vector3::Up() * up,
                                       .animationTime = 0.25f,
                                       .duration = 2.5f});
}

bool IsBaby() { return Chosen().GameDifficulty() == GameDifficulty::Baby; }
}

void Describe(Names<CrashContext>& names)
{
    names.Add<CrashContext::RegularCrash, CrashContext::StuckCrash, CrashContext::EndAreaCrash, CrashContext::CruelCrash>();
}

void Describe(Names<CrashHandlingResult>& names)
{
    names.Add<CrashHandlingResult::EndGame, CrashHandlingResult::ContinueGame, CrashHandlingResult::CrashHandlingCanceled>();
}

CrashHandling::CrashHandling() = default;
CrashHandling::~CrashHandling() = default;

Handle<CrashHandling> CrashHandling::Instance() { return World::Current().Find<CrashHandling>(); }

void CrashHandling::Describe(Fields<CrashHandling>& fields)
{
    fields.Add<&CrashHandling::invulnerabilityDuration, &CrashHandling::videosMenuName, &CrashHandling::currencyMenuName,
               &CrashHandling::continueVideoAdMenuName, &CrashHandling::continueCurrencyMenuName>();
}

void CrashHandling::OnStart()
{
    // The two gates share one remote interval but have a counter each, so crashes and timeouts are
    // counted apart.
    const auto gate = [](PrefNamesInt counter) {
        return std::make_unique<IntervalAction>(counter, RemoteParamName::CRASH_AD_POPUP_INTERVAL, 1);
    };
    crashAdPopupInterval = gate(PrefNamesInt::CrashCountSinceAdPopup);
    outOfTimeAdPopupInterval = gate(PrefNamesInt::OutOfTimeCountSinceAd);
    const Handle<GameManager> game = GameManager::Instance();
    // The gates are made before this return because the menu functions use them without a check.
    if (!game)
        return;
    On(game->LevelLoaded, &CrashHandling::HandleLevelLoaded);
    On(game->GameRestart, &CrashHandling::HandleLevelRestart);
    On(game->LevelPreload, &CrashHandling::ForgetWaitingCrash);
    if (game->EndGameAnimation)
        On(game->EndGameAnimation->AnimationStarted, [this] {
            StopInvulnerability();
            ForgetWaitingCrash();
        });
}

/// Drops a crash whose delay is still running: the mission has ended, or its next step is loading.
void CrashHandling::ForgetWaitingCrash()
{
    // Stopped by name, so that EndRewindOnDemand keeps running and still switches the rewind on
    // demand off.
    StopRoutines("HandleLater");
    IsHandlingCrash = false;
}

void CrashHandling::HandleLevelLoaded()
{
    // A rewind may have been under way, and its handler would otherwise react to the recorder in
    // the new level.
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        recorder->StateChanged.Remove(recorderStates);
    invulStartTime = 0;
}

void CrashHandling::HandleLevelRestart()
{
    StopRoutines();
    IsHandlingCrash = false;
    CrashHandlingCanceled.Raise();
}

bool CrashHandling::WeHaveCrashProtection() const
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    return recorder && recorder->RecordingEnabled();
}

bool CrashHandling::UseAdPopupInterval() const { return RemotePrefsAgent::GetInt(PrefNamesInt::UseAdPopupInterval) != 0; }

void CrashHandling::Crash() { Show(MiscTexts::crashed); }

// A crash

void CrashHandling::HandleCrash(CrashContext context, float delay)
{
    if (IsHandlingCrash)
        return ShouldGameEnd.Raise(CrashHandlingResult::CrashHandlingCanceled);
    const Handle<GameManager> game = GameManager::Instance();
    // Only a regular crash depends on the EndGameAtCrash setting. The other kinds count whatever
    // it says.
    const bool counts = context != CrashContext::RegularCrash || GameConfigDataManager::Instance().Config().EndGameAtCrash;
    const bool isAbsorbed = CrashProtectionActive() && context != CrashContext::EndAreaCrash;
    if (!counts || Chosen().IsModeSandbox() || !game || !game->IsGameStarted || isAbsorbed)
        return ShouldGameEnd.Raise(CrashHandlingResult::ContinueGame);
    // Only a crash in the end area gets here under protection, since the others were absorbed
    // above.
    if (CrashProtectionActive())
        StopInvulnerability();
    // Kept in a field because the choice of method comes after the delay, and is made again if the
    // player continues from a menu.
    CurrentCrashContext = context;
    CrashHandlingStarted.Raise();
    if (delay <= 0)
        return TryHandlingCrash();
    if (WeHaveCrashProtection())
    {
        // The lock keeps a second crash out during the delay. The recorder's limit is set back
        // from the present: with 40 seconds elapsed and a forced rewind of 3, it is 37.
        IsHandlingCrash = true;
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        recorder->SetTimeEndLimit(game->ElapsedTime - recorder->forcedTimeRewind);
    }
    StartRoutine(HandleLater(delay), "HandleLater");
}

Routine CrashHandling::HandleLater(float delay)
{
    co_await GameSeconds(delay);
    // Released first, because StartHandlingCrash does nothing while the flag is set. No menu would
    // open, yet it would count as opened, and the crash would get no answer.
    IsHandlingCrash = false;
    TryHandlingCrash();
}

void CrashHandling::TryHandlingCrash()
{
    if (TryStartCrashHandlingMethod())
        return;
    endGameEvent = EndGameEvent::Crash;
    TryOpenCrashMenus();
}

/// Handles the crash with a rewind or with short invulnerability. False if neither is available.
bool CrashHandling::TryStartCrashHandlingMethod()
{
    const bool records = WeHaveCrashProtection();
    const bool isTournament = Chosen().GameplayType() == GameplayType::AsyncMultiplayerTournament;
    // Without the recorder only Baby difficulty gets help, and that is invulnerability. With it,
    // the other difficulties, tournaments and end-area crashes get a forced rewind. What remains
    // is Baby outside tournaments, where a regular crash gives invulnerability and a stuck or
    // cruel one lets the player choose to rewind.
    if (!records && !IsBaby())
        return false;
    // ShouldGameEnd isn't raised on this path yet. HandleStateChanged does that when the rewind is
    // over.
    if (records && (!IsBaby() || isTournament || CurrentCrashContext == CrashContext::EndAreaCrash))
        return HandleCrashWithRewindOnly(), true;
    if (records && CurrentCrashContext != CrashContext::RegularCrash)
        HandleCrashWithOptionalRewind();
    else
        HandleCrashWithInvulnerabilityOnly();
    ShouldGameEnd.Raise(CrashHandlingResult::ContinueGame);
    return true;
}

void CrashHandling::HandleCrashWithRewindOnly()
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->StopAll(); // clears older warnings
    Show(MiscTexts::canRewind);
    StartTimeRewind();
}

void CrashHandling::StartTimeRewind()
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    IsHandlingCrash = true;
    recorder->StartRewind();
    recorderStates = On(recorder->StateChanged, &CrashHandling::HandleStateChanged);
}

void CrashHandling::HandleStateChanged(RecorderState state)
{
    Log().Info("==== RECORDER STATE CHANGED AND DETATCHED " + NameOf(state));
    // Changes to other states are passed over. The return to Recording is what ends the rewind.
    if (state != RecorderState::Recording)
        return;
    GameStateRecorder::Instance()->StateChanged.Remove(recorderStates);
    const Gameplay::GameState play = GameManager::Instance()->GameState();
    // Protection starts only if the game is still in play, but the lock is released and the answer
    // given in either case.
    if (play == GameState::Playing || play == GameState::CheckingContinue)
        StartInvulnerability();
    IsHandlingCrash = false;
    ShouldGameEnd.Raise(CrashHandlingResult::ContinueGame);
}

void CrashHandling::HandleCrashWithInvulnerabilityOnly()
{
    Show(MiscTexts::anotherGo);
    // StartHandlingCrash pauses the level for an offer, so a player who comes back from one needs
    // the pause lifted.
    if (GameManager::Instance()->IsPaused())
        GameManager::Instance()->PauseLevel(false);
    StartInvulnerability();
}

void CrashHandling::HandleCrashWithOptionalRewind()
{
    Show(MiscTexts::wantToRewind, -40);
    // Sets the time directly, so the protection runs without InvulnerabilityStarted being raised.
    invulStartTime = GameTime().Now();
    GameStateRecorder::Instance()->SetRewindOnDemandActive(true);
    StartRoutine(EndRewindOnDemand(), "EndRewindOnDemand");
}

Routine CrashHandling::EndRewindOnDemand()
{
    // The choice to rewind lasts as long as the protection that began with it. The recorder is
    // looked up again because it may be gone after the wait.
    co_await GameSeconds(invulnerabilityDuration);
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        recorder->SetRewindOnDemandActive(false);
}

// The protection after a crash

void CrashHandling::StartInvulnerability()
{
    if (invulnerabilityDuration <= 0)
        return;
    invulStartTime = GameTime().Now();
    InvulnerabilityStarted.Raise(invulnerabilityDuration);
}

void CrashHandling::StopInvulnerability()
{
    // A value of 0 or below means no protection. A start at 12.5 becomes -12.5, and a second call
    // leaves it there because of the abs.
    invulStartTime = -std::abs(invulStartTime);
    InvulnerabilityCanceled.Raise();
}

bool CrashHandling::CrashProtectionActive() const
{
    // With a start at 10 and a duration of 3, the protection holds until just before 13.
    return invulStartTime > 0 && GameTime().Now() - invulStartTime < invulnerabilityDuration;
}

// Offers to continue

void CrashHandling::TryOpenCrashMenus()
{
    // Coins are offered first. The video menu is tried only if the coin menu didn't open.
    if (TryOpenCurrencyMenu(currencyMenuName) || TryOpenVideoMenu(videosMenuName, *crashAdPopupInterval))
        return;
    Show(MiscTexts::crashed);
    ShouldGameEnd.Raise(CrashHandlingResult::EndGame);
}

void CrashHandling::HandleContinue()
{
    // A crash that is already being handled takes precedence, and the timeout gets no answer of
    // its own.
    if (IsHandlingCrash)
        return;
    const GameConfiguration::TimeSettings& time = *GameConfigDataManager::Instance().Config().TimeSettings;
    // With a clock that counts up, or a timeout that is set to do nothing, the game simply goes
    // on.
    if (time.TimeFlow == GameConfiguration::TimeFlow::Increase || time.TimeoutBehaviour == GameConfiguration::TimeoutBehaviour::DoNothing)
        return ShouldGameEnd.Raise(CrashHandlingResult::ContinueGame);
    endGameEvent = EndGameEvent::OutOfTime;
    TryOpenOutOfTimeMenus();
}

void CrashHandling::TryOpenOutOfTimeMenus()
{
    if (TryOpenCurrencyMenu(continueCurrencyMenuName) || TryOpenVideoMenu(continueVideoAdMenuName, *outOfTimeAdPopupInterval))
        return;
    Show(MiscTexts::outOfTime);
    ShouldGameEnd.Raise(CrashHandlingResult::EndGame);
}

bool CrashHandling::Has(ContinueOffer offer)
{
    // An offer without a function counts as not available.
    bool (*const isThere)() = offers[std::size_t(offer)];
    return isThere && isThere();
}

bool CrashHandling::TryOpenCurrencyMenu(const std::string& menuName)
{
    if (HubrexUtil::GetRemoteParamBool(RemoteParamName::DISABLE_CURRENCY_CRASH_POPUP) || !MenuManager::Instance().GetMenu(menuName) ||
        !Has(ContinueOffer::LifeRing))
        return false;
    StartHandlingCrash(menuName);
    return true;
}

bool CrashHandling::TryOpenVideoMenu(const std::string& menuName, IntervalAction& gate)
{
    // The gate comes last, so it is asked only when there is both a video and a menu to show.
    if (!Has(ContinueOffer::Video) || !MenuManager::Instance().GetMenu(menuName) || !gate.CanDoAction())
        return false;
    StartHandlingCrash(menuName);
    return true;
}

void CrashHandling::StartHandlingCrash(const std::string& menuName)
{
    if (IsHandlingCrash)
        return;
    currentMenuName = menuName;
    IsHandlingCrash = true;
    GameManager::Instance()->PauseLevel(true);
    MenuManager::Instance().OpenMenu(menuName);
}

bool CrashHandling::IsOfferOpen() const
{
    const Handle<MenuWindow> menu = MenuManager::Instance().GetMenu(currentMenuName);
    // The flag alone isn't enough, because it is also set during a delay or a rewind.
    return IsHandlingCrash && menu && menu->IsOpenOrOpening();
}

void CrashHandling::ContinueGame()
{
    if (!IsHandlingCrash)
        return;
    // Continuing from the crash video menu clears this preference, and EndGame sets it when the
    // player declines there. The other menus leave it alone.
    if (currentMenuName == videosMenuName)
        RemotePrefsAgent::SetInt(PrefNamesInt::UseAdPopupInterval, 0);
    // Has to come before the next step, which may start a rewind and take the lock again. Clearing
    // it afterwards would let new crashes in during that rewind.
    IsHandlingCrash = false;
    // After a timeout there is only invulnerability. A crash goes through the usual choice again,
    // and falls back on invulnerability if that still finds no method.
    if (endGameEvent == EndGameEvent::OutOfTime || !TryStartCrashHandlingMethod())
        HandleCrashWithInvulnerabilityOnly();
    ShouldGameEnd.Raise(CrashHandlingResult::ContinueGame);
}

void CrashHandling::EndGame()
{
    if (!IsHandlingCrash)
        return;
    if (currentMenuName == videosMenuName)
        RemotePrefsAgent::SetInt(PrefNamesInt::UseAdPopupInterval, 1);
    IsHandlingCrash = false;
    GameManager::Instance()->PauseLevel(false);
    if (endGameEvent == EndGameEvent::Crash)
        Show(MiscTexts::crashed);
    ShouldGameEnd.Raise(CrashHandlingResult::EndGame);
}

void CrashHandling::GiveUp()
{
    constexpr float reaction = 1.5f; // real seconds; a press this early was meant for the pause button, which was in the same place
    const GameStateRecorder* recorder = GameStateRecorder::Instance().Get();
    // During a rewind, a press at 1.0 seconds is ignored and one at 1.5 ends the game. In any
    // other state the press goes straight to EndGame, which does nothing unless a crash or an
    // offer is being handled.
    if (!recorder || recorder->State() != RecorderState::Rewinding || recorder->StateTime() >= reaction)
        EndGame();
}
}
