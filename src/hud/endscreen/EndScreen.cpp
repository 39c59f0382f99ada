/*
 * Runs the end screen from the events of GameManager. GameFinished opens the menus and starts
 * EndGameAnimation(), which waits in turn for the failure sign of a failed run, the time, the
 * points of a finished run and the music. The buttons, the target time and the personal best run
 * beside it as routines of their own. Loading or restarting a level stops them all, hides what
 * they showed and gives the music back. timeAtEnd and starCountSave are taken before the screen
 * opens, because the sequence needs the values from then.
 */
#include "EndScreen.h"

#include "audio/AudioManager.h"
#include "engine/data/Number.h"
#include "engine/math/Approach.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "mission/GameConfig.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/messages/MiscTexts.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/StarsVisualization.h"
#include "services/LeaderboardManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/tweens/Animator.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/tweens/Tween.h"
#include "ui/widgets/TextUtils.h"

using namespace engine;
using AnimationContainers::Animator;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;
using Settings::Chosen;
using Trevalo::GameConfiguration::GameConfigDataManager;

// Texts and sequence of the end screen. Its stars and medals are in EndScreenStars.cpp.
namespace Trevalo
{
namespace
{
const Registered<EndScreen> registered;
constexpr float failSignTime = 0.5f;
constexpr float fanfareTime = 2.6f; ///< seconds; the music starts after the fanfare
constexpr int highestRankShown = 99999;
}

void EndScreen::Stars::Describe(Fields<Stars>& fields) { fields.Add<&Stars::star1, &Stars::star2, &Stars::star3>(); }

void EndScreen::Describe(Fields<EndScreen>& fields)
{
    fields.Add<&EndScreen::timeFont, &EndScreen::timeScoreFont, &EndScreen::targetTime, &EndScreen::personalBest, &EndScreen::worldRank,
               &EndScreen::levelName, &EndScreen::levelName1, &EndScreen::particleEmiter, &EndScreen::stars, &EndScreen::starsVisualization,
               &EndScreen::failSign, &EndScreen::buttonsSuccess, &EndScreen::buttonsFailure, &EndScreen::elementsSuccess,
               &EndScreen::elementsFailure, &EndScreen::textAnimationTime, &EndScreen::enableObjectDefaultTime>();
}

Handle<EndScreen> EndScreen::Instance() { return World::Current().Find<EndScreen>(); }

void EndScreen::OnStart()
{
    // In this mode the screen subscribes to nothing, and game stays unset.
    if (Chosen().GameplayType() == GameplayType::AsyncMultiplayer)
        return;
    game = GameManager::Instance();
    On(game->EndGameAnimationStarted, [this] {
        timeAtEnd = game->ElapsedTime + game->PenaltyTime;
        if (game->GameResult == GameResult::Finished)
            AudioManager::Announce(Sound::Bong);
    });
    On(game->GameFinished, &EndScreen::HandleGameFinished);
    On(game->GameRestart, &EndScreen::HandleGameRestart);
    On(game->LevelLoaded, &EndScreen::HandleLevelLoaded);
    // Taken before the first failure, because AnimateFail() sets the alpha to 0 and needs this
    // color to fade back to.
    failSignStartColor = failSign->Color();
    On(Hubrex::GetWorldRankSucesfullEvent, &EndScreen::HandleHubrexGetWorldRankSucesfullEvent);
    On(Hubrex::GetWorldRankFailEvent, &EndScreen::HandleWorldRankFailed);
}

void EndScreen::HandleLevelLoaded()
{
    StopRoutines();
    HideObjects(); // the failure sign may still be as large as the screen
    // A stopped sequence never reaches the line that clears this flag. Left set, it would keep the
    // next end screen from starting.
    isEndAnimationPlaying = false;
    // The game's music is started again only if this screen had replaced it. A restart during the
    // fanfare leaves it alone, as hasMusic isn't set until afterwards.
    if (const Handle<AudioManager> audio = AudioManager::Instance(); audio && std::exchange(hasMusic, false))
        audio->StartMusic();
    const std::shared_ptr<Scoring::LevelScoreData> record = game->CurrentScoreData();
    // Taken before the run, so that ShowMedal() and AnimateMedal() can tell new stars from those
    // earned earlier. Without a record, every star counts as new.
    starCountSave = record ? record->StarCount : 0;
}

void EndScreen::HandleGameFinished()
{
    starsPlayed = 0;
    MenuManager& menus = MenuManager::Instance();
    while (menus.CurrentMenu()) // close a map or pause menu opened as the mission ended: neither leads back to the end screen
        menus.GoBack(false);
    menus.OpenMenu("BackgroundMenu", false);
    menus.OpenMenu("EndGameMenu", false);
    // A repeated event opens the menus again, but must not start a second sequence that writes to
    // the same texts.
    if (isEndAnimationPlaying)
        return;
    isEndAnimationPlaying = true;
    StartRoutine(EndGameAnimation(), "EndGameAnimation");
}

Routine EndScreen::EndGameAnimation()
{
    const bool isFinished = game->GameResult == GameResult::Finished;
    GameMode nextMode = Chosen().GameMode();
    if (isFinished && !game->GetNextLevelName(nextMode, game->LevelIndex))
        MenuManager::Instance().OpenMenu("CongratulationsMenu");
    // Runs beside this sequence. IsComing() asks this handle whether the buttons are still
    // awaited.
    buttonsToCome = StartRoutine(SetButtonPanel(), "buttons");
    SetResultElements();
    HideObjects();
    SetLevelName();
    game->PauseLevel(true);
    // Must come before the rank is requested: it sets the rank to "N/A", which would overwrite an
    // answer that arrives at once.
    ClearTexts();
    if (isFinished)
        Hubrex::GetWorldRank(LeaderboardManager::GetCurrentLeaderboardID());
    // A failed run has no score, so its elapsed time is shown.
    const float scoredTime = isFinished ? game->Score->ScoredTime() : timeAtEnd;
    if (GameConfigDataManager::Instance().Config().ScoringMode == GameConfiguration::ScoringMode::Comfort)
        targetTime->SetText("N/A");
    else
        StartRoutine(AnimateText(0, game->BestTime, targetTime, TextUtils::TimeFormater, textAnimationTime));
    if (!isFinished)
    {
        if (const Handle<AudioManager> audio = AudioManager::Instance())
            co_await RealSeconds(audio->pauseFadeTime); // the failure sound would be inaudible before that
        co_await AnimateFail();
    }
    ShowPersonalBest();
    if (starsVisualization)
        ShowMedal();
    co_await AnimateText(0, scoredTime, timeFont, TextUtils::TimeFormater, textAnimationTime);
    if (isFinished)
        co_await AnimateSuccess();
    if (!starsVisualization)
        HandleFinishSounds();
    // Cleared before the music, so a mission that finishes during the wait for it can still start
    // a new sequence.
    isEndAnimationPlaying = false;
    co_await StartMusic();
}

/// Shows the buttons only after the stars. Otherwise a player still clicking through dialogue might press one by accident, and miss what
/// they have won.
Routine EndScreen::SetButtonPanel()
{
    buttonsSuccess->SetActive(false);
    buttonsFailure->SetActive(false);
    const bool isFinished = game->GameResult == GameResult::Finished;
    // Three stars take 1.2 + 3 * 0.75 = 3.45 seconds with the defaults, a failed run 0.5. The
    // panel then depends on NextUnlocked, not on the result, so a failed run can also get the
    // success buttons.
    co_await RealSeconds(isFinished ? textAnimationTime + enableObjectDefaultTime * float(StarCount()) : 0.5f);
    (game->NextUnlocked ? buttonsSuccess : buttonsFailure)->SetActive(true);
}

void EndScreen::SetResultElements()
{
    // Any result other than Failed shows the success elements, while the sequence itself tests for
    // Finished.
    const bool hasFailed = game->GameResult == GameResult::Failed;
    elementsSuccess->SetActive(!hasFailed);
    elementsFailure->SetActive(hasFailed);
}

void EndScreen::HideObjects()
{
    for (const Thing& star : AllStars())
        star->SetActive(false);
    if (starsVisualization)
        for (const Handle<StageObjectAnimation>& medal : starsVisualization->medals)
            medal->Object().SetActive(false);
    if (particleEmiter)
        particleEmiter->SetActive(false);
    failSign->Object().SetActive(false);
}

void EndScreen::SetLevelName()
{
    const std::string& name = Chosen().LevelName();
    const std::optional<int> number = MissionNumber(name);
    levelName->SetText(number ? "MISSION " + ToText(*number) : MissionTitle(name));
    // A name with a mission number but no level number also fills the second text. In other cases
    // that text keeps what it had.
    if (number && levelName1 && !LevelNumber(name))
        levelName1->SetText(MiscTexts::mission + ToText(*number));
}

void EndScreen::ClearTexts()
{
    for (const Text& text : {targetTime, personalBest, timeScoreFont, timeFont})
        text->SetText("");
    // The rank is left out of the loop above because its text may be missing, which this method
    // checks.
    HandleWorldRankFailed();
}

void EndScreen::ShowPersonalBest()
{
    const std::shared_ptr<Scoring::LevelScoreData> record = game->CurrentScoreData();
    // A best time of 0 means that there is none yet, and gives "N/A". Without any record, the text
    // stays empty from ClearTexts().
    if (record && record->TimeBest > 0)
        StartRoutine(AnimateText(0, record->TimeBest, personalBest, TextUtils::TimeFormater, textAnimationTime));
    else if (record)
        personalBest->SetText("N/A");
}

Routine EndScreen::AnimateText(float from, float to, Text font, FormatValueToString formater, float animationTime)
{
    // Everything is captured by value, because the counting outlives this call. Each step starts
    // from the last value, not from the first: from 0 to 100, a part of 0.25 gives 25, and 0.5
    // then gives 25 + 75 * 0.5 = 62.5. From part 1 on, the text shows the exact target.
    return Tween(TimeMode::RealTime, animationTime, [=, value = from](float part) mutable {
        value = part < 1 ? Lerp(value, to, part) : to;
        font->SetText(formater(value));
    });
}

Routine EndScreen::AnimateFail()
{
    const Thing sign = &failSign->Object();
    // Size and alpha are set before the sign is activated, so that it doesn't flash up at its old
    // size and color.
    sign->SetLocalScale(Vector3::One() * 3);
    failSign->SetAlpha(0);
    sign->SetActive(true);
    StartRoutine(Animator::ScaleToRealTime(sign, Vector3::One(), failSignTime, Ease::EaseInExpo));
    // Scaling and fading take equally long, so waiting for the fade alone makes the sound come as
    // the sign reaches its normal size.
    co_await Animator::LerpMeshColorRealTime(failSign, failSignStartColor, failSignTime);
    AudioManager::Announce(Sound::Fail);
}

Routine EndScreen::AnimateSuccess()
{
    if (starsVisualization)
        StartRoutine(AnimateMedal(), "AnimateMedal");
    else
        StartRoutine(AnimateStars(), "AnimateStars");
    // The caller waits for the points only. Three stars need 3 * 0.75 = 2.25 seconds against 1.2
    // for the points, so they can still be popping in when the sequence moves on.
    return AnimateText(0, float(game->Score->finalScore), timeScoreFont, TextUtils::IntFormater, textAnimationTime);
}

void EndScreen::HandleFinishSounds()
{
    const Scoring::IScore& score = *game->Score;
    // An improved best gets the particles as well. A first best gets the sound alone, and only
    // with all stars.
    if (score.isHighscore && !score.isFirst)
    {
        AudioManager::Announce(Sound::Highscore);
        if (particleEmiter)
            particleEmiter->SetActive(true);
    }
    else if (score.isHighscore && score.AllStars())
        AudioManager::Announce(Sound::Highscore);
    if (score.finalScore != 0)
        AudioManager::Announce(Sound::Lowscore);
    if (starsPlayed == 3)
        AudioManager::Announce(Sound::Star4);
}

Routine EndScreen::StartMusic()
{
    co_await RealSeconds(fanfareTime);
    if (const Handle<AudioManager> audio = AudioManager::Instance())
    {
        // Set only once the fanfare is over and the music is about to change, so that
        // HandleLevelLoaded() knows whether there is anything to undo.
        hasMusic = true;
        audio->PlayMusic("Audio/Music/end", true);
    }
}

void EndScreen::HandleHubrexGetWorldRankSucesfullEvent(const std::string& rank)
{
    const std::optional<int> number = ParseInt(rank);
    // A rank that isn't a number counts as a failed request. 99999 is shown as it is, and 100000
    // becomes "100k+".
    if (!number)
        HandleWorldRankFailed();
    else if (worldRank)
        worldRank->SetText(*number > highestRankShown ? "100k+" : rank);
}

void EndScreen::HandleWorldRankFailed()
{
    if (worldRank)
        worldRank->SetText("N/A");
}
}
